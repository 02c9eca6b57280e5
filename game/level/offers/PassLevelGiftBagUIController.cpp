#include "game/level/offers/PassLevelGiftBagUIController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/services/MonetizationEvents.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/LevelUtils.h"

WINDOW(PassLevelGiftBagUIController, PassLevelGiftBagUIController::Path)

GOODS(UnlimitedEnergy) {
    Orders::Instance().Give(order);
    if (UIWindow* offer = UIManager::Instance().GetUIWindow(PassLevelGiftBagUIController::Path)) offer->Close();
    return true;
}

static int Product() { return GameConfigManager::Instance().GlobalConfig.InfinityEnergyShopID; }

PassLevelGiftBagUIController* PassLevelGiftBagUIController::Open() {
    if (!GameConfigManager::Instance().GetShopConfig(Product())) return nullptr;
    return UIManager::Instance().OpenWindow<PassLevelGiftBagUIController>(Path, UIWindowType::PopupTip);
}

void PassLevelGiftBagUIController::PrivateAwake() {
    const ShopConfig& product = *GameConfigManager::Instance().GetShopConfig(Product());
    view.TitleTextText->SetTerm(product.Name);
    view.PriceText->SetText(StoreUIModel::Instance().GetPrice(product.Id));
    view.BuyButtonButton->OnClick([id = product.Id] {
        StoreUIModel::Instance().Purchase(id, {.placement = MonetizationIAPEventPlacement::PlacementInfinityEnergyBundle,
                                               .data1 = std::to_string(CommonUtils::GetUnlockedLevel())});
    });
}
