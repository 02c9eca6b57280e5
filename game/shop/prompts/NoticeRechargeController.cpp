#include "game/shop/prompts/NoticeRechargeController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/ItemTables.h"
#include "game/core/Format.h"
#include "game/level/session/LevelCollection.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"

WINDOW(NoticeRechargeController, NoticeRechargeController::Path)

NoticeRechargeController* NoticeRechargeController::Open(const BoostConfig& boost, LevelCollection& level) {
    return UIManager::Instance().OpenWindow<NoticeRechargeController>(Path, UIWindowType::PopupTip,
                                                                      [&](NoticeRechargeController& window) { window.SetData(boost, level); });
}

void NoticeRechargeController::SetData(const BoostConfig& boost, LevelCollection& level) {
    levelId = std::to_string(level.LevelId);
    eventLevelId = level.IsOrdinary() ? levelId : std::to_string(level.ActivityLevelId);
    OfferCellView* cells[] = {&view.StoreItem1View, &view.StoreItem2View};
    for (size_t i = 0; i < std::size(cells); ++i) {
        const ShopConfig* pack = i < boost.DiamondPackRecommend.size()
                                     ? GameConfigManager::Instance().GetShopConfig(boost.DiamondPackRecommend[i])
                                     : nullptr;
        cells[i]->transform->SetActive(pack);
        if (!pack) continue;
        cells[i]->AmountText->SetText(Format("{0:N0}", pack->Amount));
        cells[i]->PriceText->SetText(StoreUIModel::Instance().GetPrice(pack->Id));
        cells[i]->BuyButtonButton->OnClick([this, id = pack->Id] { OnBuyButtonClick(id); });
    }
}

void NoticeRechargeController::OnBuyButtonClick(int shopId) {
    Orders::Instance().Buy(
        {.ShopItemId = shopId,
         .Extra = {.placement = MonetizationIAPEventPlacement::PlacementLevelPause, .data1 = levelId, .data2 = eventLevelId}},
        [window = Ref<NoticeRechargeController>(this)](bool bought) {
            if (bought && window) window->Close();
        });
}
