#include "game/level/offers/BoostRecommendNoticeController.h"

#include "engine/draw/Image.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/economy/RewardUtils.h"
#include "game/level/windows/EnterGameUIController.h"
#include "game/services/MonetizationEvents.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"

WINDOW(BoostRecommendNoticeController, "Common/BoostRecommendNotice")

static EnterGameUIController* StartWindow() { return UIManager::Instance().GetUIWindow<EnterGameUIController>("Common/EnterGameUI"); }

BoostRecommendNoticeController* BoostRecommendNoticeController::Open(const BoostConfig& boost) {
    if (!StartWindow()) return nullptr;
    return UIManager::Instance().OpenWindow<BoostRecommendNoticeController>(
        "Common/BoostRecommendNotice", UIWindowType::PopupTip, [&boost](BoostRecommendNoticeController& window) { window.Show(boost); });
}

void BoostRecommendNoticeController::Show(const BoostConfig& boost) {
    bool held = StoreUIModel::Instance().BoostCount(boost.BoostId) > 0;
    view.TitleTextText->SetTerm(boost.Name);
    view.IconImage->SetSprite(boost.AtlasName + ":" + boost.Image);
    view.CountText->SetText(held ? "" : fmt::format("x{}", boost.BuyCount));
    view.DescribeText->SetText(CommonUtils::ParseItemDesc(GameConfigManager::Instance().GetReward(static_cast<int>(boost.BoostId))));
    int price = StoreUIModel::Instance().PriceOf(boost);
    view.GemTransform->SetActive(price > 0);
    view.PriceText->SetText(price > 0 ? std::to_string(price) : Text("UI_common_free"));
    view.BuyButtonImage->SetSprite(price > 0 ? "UICommon:button_gold" : "UICommon:button_green");
    view.UseButtonTransform->SetActive(held);
    view.BuyButtonTransform->SetActive(!held);
    view.UseButtonButton->OnClick([this, &boost] { OnClickOK(boost); });
    view.BuyButtonButton->OnClick([this, &boost] { OnClickOK(boost); });
    IgnoreTapsBriefly();                             // the player may be about to tap something in the window below
}

void BoostRecommendNoticeController::OnClickOK(const BoostConfig& boost) {
    StoreUIModel& store = StoreUIModel::Instance();
    EnterGameUIController* start = StartWindow();    // of the level that was lost
    BIIAPExtra extra{.placement = MonetizationIAPEventPlacement::PlacementBoostRecommend, .data1 = start ? std::to_string(start->LevelId()) : ""};
    if (store.BoostCount(boost.BoostId) < 1) store.BuyBoost(boost, extra);   // without enough gems, the shop opens
    if (start) start->ChooseBoost(boost.BoostId);
    Close();
}
