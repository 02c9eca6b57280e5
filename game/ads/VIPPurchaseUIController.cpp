#include "game/ads/VIPPurchaseUIController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ads/VIPModel.h"
#include "game/character/doll/DollManager.h"
#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"

WINDOW(VIPPurchaseUIController, VIPPurchaseUIController::Path)

VIPPurchaseUIController* VIPPurchaseUIController::Open(std::function<void()> bought) {
    auto open = [&](VIPPurchaseUIController& window) { window.Init(std::move(bought)); };
    return UIManager::Instance().OpenWindow<VIPPurchaseUIController>(Path, UIWindowType::Normal, open);
}

void VIPPurchaseUIController::CloseIfOpen() {
    if (auto* open = UIManager::Instance().GetUIWindow<VIPPurchaseUIController>(Path)) open->Close();
}

void VIPPurchaseUIController::Init(std::function<void()> bought) {
    if (const auto* player = RoleManager::Instance().mainRole()) DollManager::GenerateDoll(*view.PlayerFigure, player->Data());
    view.BonusText->SetText("+" + Text("UI_common_percent", GameConfigManager::Instance().GlobalConfig.adBuffLevelPercent));
    view.PriceText->SetText(StoreUIModel::Instance().GetPrice(VIPModel::ShopItem));
    view.AdvanceButtonButton->OnClick([window = Ref<VIPPurchaseUIController>(this), bought = std::move(bought)] {
        VIPModel::Instance().Buy([window, bought](bool owned) {
            if (!owned) return;
            if (window) window->Close();
            if (bought) bought();
        });
    });
}
