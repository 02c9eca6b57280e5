#include "game/shop/store/ShopPurchaseController.h"

#include "engine/draw/Image.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/economy/EffectManager.h"
#include "game/economy/Presents.h"
#include "game/shop/store/Orders.h"
#include "game/ui/windows/UIManager.h"
#include "views/RewardCellView.h"

WINDOW(ShopPurchaseController, ShopPurchaseController::Path)

void ShopPurchaseController::Open(const Order& order) {
    UIManager& windows = UIManager::Instance();
    if (windows.GetUIWindow(Path)) return windows.WhenClosed(Path, windows, [order] { Presents::Show([order] { Open(order); }); });
    windows.OpenWindow<ShopPurchaseController>(Path, UIWindowType::Fixed, [&](ShopPurchaseController& window) { window.SetData(order); });
}

void ShopPurchaseController::PrivateAwake() {
    view.ButtonButton->OnClick([this] { Close(); });
}

void ShopPurchaseController::OnCloseWindow(bool) {
    if (!UIManager::Instance().IsChangingScene()) EffectManager::Instance().FlyReward(DiamondReward, gems, view.IconTransform->World(), 1.2f);
}

void ShopPurchaseController::SetData(const Order& order) {
    const GameConfigManager& tables = GameConfigManager::Instance();
    const ShopConfig* pack = tables.GetShopConfig(order.ShopItemId);
    const BundleConfig* bag = FindRow(tables.BundleConfigs, order.ShopItemId, &BundleConfig::ShopItemId);
    view.IconImage->SetSprite("StoreAtlas/StoreAtlas:" + (bag ? bag->Icon : pack ? pack->Image : ""));
    gems = order.Rewards.Get(DiamondReward);
    view.NumberText->SetText(Utils::FormatNumber(gems));
    for (auto& [id, count] : order.Rewards) {
        RewardCellView cell;
        if (id == DiamondReward || !cell.Make(&*view.ContentTransform)) continue;
        CommonUtils::SetRewardIconAndCount(*cell.IconImage, cell.AmountText, id, count, -1, "");
    }
    if (view.ContentTransform->ChildCount() == 0) view.BoughtTransform->SetLocal({0, -44});
    Sound::Instance().PlayEffect(Orders::PaidSound);
}
