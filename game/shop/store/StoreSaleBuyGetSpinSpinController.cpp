#include "game/shop/store/StoreSaleBuyGetSpinSpinController.h"

#include "engine/core/Random.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/ui/windows/UIManager.h"

static constexpr size_t slices = 10;                 // as drawn in the wheel's picture

WINDOW(StoreSaleBuyGetSpinSpinController, StoreSaleBuyGetSpinSpinController::Path)

StoreSaleBuyGetSpinSpinController* StoreSaleBuyGetSpinSpinController::Open(StoreSaleModel::Sale sale) {
    return UIManager::Instance().OpenWindow<StoreSaleBuyGetSpinSpinController>(
        Path, UIWindowType::PopupTip, [&](StoreSaleBuyGetSpinSpinController& window) { window.SetData(sale); });
}

void StoreSaleBuyGetSpinSpinController::SetData(StoreSaleModel::Sale shown) {
    sale = std::move(shown);
    view.SpinButtonButton->OnClick([this] { OnClickSpinButton(); });
    const size_t prizes = sale->SpinConfig.size();
    first = static_cast<size_t>(Random::Instance().Below(0, static_cast<int>(prizes) - 1));
    for (size_t slice = 0; slice < slices && prizes > 0; ++slice) {
        Node& place = view.PrizeTransform->Copy(view.SlicesTransform);
        place.SetRotation(-360.0f / slices * static_cast<float>(slice));
        place.SetActive(true);
        ShowPrize(slice, (first + slice) % prizes);
    }
}

void StoreSaleBuyGetSpinSpinController::ShowPrize(size_t slice, size_t prize) {
    Node& place = *view.SlicesTransform->Child(static_cast<int>(slice) + 1);   // the first child is the template
    const StoreSaleBuyGetSpinSpinConfig& field = sale->SpinConfig[prize];
    CommonUtils::SetRewardIconAndCount(*place.Find("Icon")->Get<Image>(), place.Find("Text")->Get<Label>(), field.Type, field.Value, -1, "");
}

void StoreSaleBuyGetSpinSpinController::OnClickSpinButton() {
    const StoreSaleBuyGetSpinSpinConfig* won = StoreSaleModel::Instance().GetBuyGetSpinSpinReward(*sale);
    if (!won) return Close();
    view.SpinButtonButton->SetInteractable(false);
    view.SpinButtonImage->SetSprite("UICommon:button_grey");
    Sound::Instance().PlayEffect("sfx_shopsale_spin");
    Run(Turn(static_cast<size_t>(won - sale->SpinConfig.data())));
}

// Turns three to four rounds, slowing down. Then the player can claim the prize.
Routine StoreSaleBuyGetSpinSpinController::Turn(size_t won) {
    const size_t prizes = sale->SpinConfig.size(), slice = (won + prizes - first) % prizes % slices;
    ShowPrize(slice, won);                           // with more prizes than slices, the prize may not be on the wheel yet
    constexpr float seconds = 2.2f;
    view.BlurTransform->SetActive(true);             // while it is fast, its slices would flicker
    Tween::Turn(*view.SlicesTransform, -1080 - 360 + 360.0f / slices * static_cast<float>(slice), seconds).Ease(Ease::OutCubic);
    co_await Seconds(seconds);
    view.WonTransform->SetActive(true);
    view.SpinButtonTransform->SetActive(false);
    view.ClaimButtonTransform->SetActive(true);
    view.ClaimButtonButton->OnClick([this, won] {
        if (StoreSaleModel::Instance().AddSpinReward(*sale))
            CommonGetRewardController::Open({{sale->SpinConfig[won].Type, sale->SpinConfig[won].Value}}, {}, {},
                                            {.sound = "sfx_shopsale_spin_show", .times = "", .flight = 1.2f});
        Close();
    });
}
