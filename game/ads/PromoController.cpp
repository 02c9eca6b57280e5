#include "game/ads/PromoController.h"

#include "engine/draw/Image.h"
#include "engine/draw/Pixels.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/core/NetworkFileIOManager.h"
#include "game/ui/windows/UIManager.h"

WINDOW(PromoController, PromoController::Path)

PromoController* PromoController::Open(const PromotionApp& app) {
    return UIManager::Instance().OpenWindow<PromoController>(Path, UIWindowType::PopupTip, [&app](PromoController& window) { window.Show(app); });
}

void PromoController::PrivateAwake() {
    view.PlayButton->OnClick([this] { PromotionManager::Instance().TryPlayPromotionApp(app); });
}

void PromoController::Show(const PromotionApp& shown) {
    app = shown;
    view.NameText->SetText(app.appName);
    NetworkFileIOManager::Bytes bytes = NetworkFileIOManager::Instance().GetFileBytesWithUrl(app.iconURL);
    std::optional<Pixels> picture = bytes ? Pixels::DecodeUntrusted(*bytes) : std::nullopt;
    if (picture) view.PictureImage->SetSprite(Sprite::Of(std::move(*picture), false));
}
