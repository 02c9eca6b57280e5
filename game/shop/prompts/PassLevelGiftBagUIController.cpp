#include "game/shop/prompts/PassLevelGiftBagUIController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/services/MonetizationEvents.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/LevelUtils.h"

WINDOW(PassLevelGiftBagUIController, "Common/PassLevelGiftBagUI")

static int Product() { return GameConfigManager::Instance().GlobalConfig.InfinityEnergyShopID; }

PassLevelGiftBagUIController* PassLevelGiftBagUIController::Open() {
    if (!GameConfigManager::Instance().GetShopConfig(Product())) return nullptr;
    return UIManager::Instance().OpenWindow<PassLevelGiftBagUIController>("Common/PassLevelGiftBagUI", UIWindowType::PopupTip);
}

void PassLevelGiftBagUIController::PrivateAwake() {
    const ShopConfig& product = *GameConfigManager::Instance().GetShopConfig(Product());
    view.TitleTextText->SetTerm(product.Name);
    view.PriceText->SetText(StoreUIModel::Instance().GetPrice(product.Id));
    view.BuyButtonButton->OnClick([id = product.Id] {
        StoreUIModel::Instance().Purchase(id, {.placement = MonetizationIAPEventPlacement::PlacementInfinityEnergyBundle,
                                               .data1 = std::to_string(CommonUtils::GetUnlockedLevel())});
    });
    Keep(GameEventDispatcher::Listen<BuyInfinityEnergyEvent>([this](const BuyInfinityEnergyEvent&) { Close(); }));
}
