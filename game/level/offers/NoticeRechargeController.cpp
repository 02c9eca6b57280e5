#include "game/level/offers/NoticeRechargeController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/ItemTables.h"
#include "game/config/Text.h"
#include "game/economy/DiamondModel.h"
#include "game/level/session/LevelCollection.h"
#include "game/shop/store/StoreSaleModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIManager.h"

WINDOW(NoticeRechargeController, NoticeRechargeController::Path)

NoticeRechargeController* NoticeRechargeController::Open(const BoostConfig& boost, LevelCollection& level) {
    return UIManager::Instance().OpenWindow<NoticeRechargeController>(Path, UIWindowType::PopupTip,
                                                                      [&](NoticeRechargeController& window) { window.SetData(boost, level); });
}

void NoticeRechargeController::SetData(const BoostConfig& boost, LevelCollection& level) {
    extra = {.placement = MonetizationIAPEventPlacement::PlacementLevelPause,
             .data1 = std::to_string(level.LevelId), .data2 = std::to_string(level.Number())};
    OfferCellView* cells[] = {&view.StoreItem1View, &view.StoreItem2View};
    for (size_t i = 0; i < std::size(cells); ++i) {
        const ShopConfig* pack = i < boost.DiamondPackRecommend.size()
                                     ? GameConfigManager::Instance().GetShopConfig(boost.DiamondPackRecommend[i])
                                     : nullptr;
        cells[i]->transform->SetActive(pack);
        if (!pack) continue;
        cells[i]->BuyButtonButton->OnClick([this, place = packs.size()] { Buy(packs[place]); });
        packs.push_back({*cells[i], *pack, {}});
    }
    // The player may also buy gems in the shop, over this window.
    Keep(EventDispatcher::Listen([this, before = DiamondModel::Instance().DiamondNumber()](const RefreshPurchaseStoreEvent&) {
        DiamondModel::Instance().DiamondNumber() > before ? Close() : ShowPacks();
    }));
    ShowPacks();
}

void NoticeRechargeController::ShowPacks() {
    const StoreSaleModel& sales = StoreSaleModel::Instance();
    for (auto& [cell, row, order] : packs) {
        order = sales.OrderOf(row);
        order.Extra = extra;
        StoreSaleModel::Sale sale = sales.GetGemSaleConfig(row.Id);
        bool free = sale && sales.IsBuyGetFreeFree(*sale);
        cell.AmountText->SetText(Utils::FormatNumber(order.Rewards[DiamondReward]));
        cell.PriceText->SetText(free ? Text("UI_common_free") : StoreUIModel::Instance().GetPrice(order.ShopItemId));
        cell.BuyButtonImage->SetSprite(free ? "UICommon:button_green" : "UICommon:button_gold");
    }
}

void NoticeRechargeController::Buy(const Pack& pack) {
    if (!StoreSaleModel::Instance().TakeFree(pack.row, extra)) Orders::Instance().Buy(pack.order);
}
