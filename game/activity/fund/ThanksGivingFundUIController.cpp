#include "game/activity/fund/ThanksGivingFundUIController.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/Text.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/net/APIManager.h"
#include "game/save/StoragePasses.h"
#include "game/schedule/ActivityButton.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"
#include "views/FundButtonView.h"
#include "views/FundHelpUIView.h"

WINDOW(ThanksGivingFundUIController, ThanksGivingFundUIController::Path)

CHECK_STEP(CheckSeasonPrize) {
    RewardList rest = ThanksGivingFundActivityModel::Instance().ClaimRemainingDays();
    if (rest.Empty()) return false;
    CommonGetRewardController::Open(rest, {}, Text("UI_fund_last"));
    return true;
}

// Opens by itself if today's present can be claimed, which is lost at midnight, or if it hasn't been open for a day.
CHECK_STEP(CheckOpenActivityFundUI) {
    const auto& fund = ThanksGivingFundActivityModel::Instance();
    bool due = fund.IsShown() && fund.CanSignIn();
    return (due || fund.AutoOpenUI()) && ThanksGivingFundUIController::Open();
}

ThanksGivingFundUIController* ThanksGivingFundUIController::Open() {
    return UIManager::Instance().OpenWindow<ThanksGivingFundUIController>(Path, UIWindowType::PopupTip);
}

void ThanksGivingFundUIController::PrivateAwake() {
    activity().GetStorageActivityData()->OpenTime = APIManager::Instance().GetServerTime();
    const ThanksGivingFundActivityConfig& fund = activity().activities.front();
    view.TotalText->SetText(Text("UI_fund_total", fund.totalValue));
    view.DiscountText->SetText(Text("UI_Activity_thanksgiving_off", fund.discount));
    view.PriceText->SetText(StoreUIModel::Instance().GetPrice(fund.ProductId));
    view.PurchaseButtonButton->OnClick([] { activity().Buy(); });
    view.ClaimButtonButton->OnClick([this] { Claim(); });
    view.HelpButtonButton->OnClick([] { UIManager::Instance().OpenWindow("ActivityFund/FundHelpUI", UIWindowType::PopupTip); });
    Tween::Every(1, [this] { Refresh(); }).On(*this);
    Keep(EventDispatcher::Listen<ActivityUpdateEvent>([this](const ActivityUpdateEvent&) { Refresh(); }));
}

void ThanksGivingFundUIController::Refresh() {
    using enum ThanksGivingFundActivityModel::Stage;
    auto today = activity().GetStage(activity().GetDayIndex());
    bool more = activity().GetDayIndex() + 1 < activity().DayCount;
    view.TimeText->SetText(activity().GetStateLastTimeString());
    view.RuleTransform->SetActive(today == E_NeedBuy);
    view.PurchaseButtonTransform->SetActive(today == E_NeedBuy);
    view.ClaimButtonTransform->SetActive(today == E_CanClaim);
    view.NoteTransform->SetActive(today == E_Claimed || today == E_Missed);   // E_Missed: all days are over
    view.NoteTextMesh->SetTerm(more ? "UI_fund_tomorrow" : "UI_fund_last");
    DayCellView* cells[] = {&view.Day1View, &view.Day2View, &view.Day3View, &view.Day4View, &view.Day5View, &view.Day6View, &view.Day7View};
    for (size_t day = 0; day < std::size(cells); ++day) ShowDay(*cells[day], activity().rewards[day]);
}

void ThanksGivingFundUIController::ShowDay(DayCellView& cell, const ThanksGivingFundRewardConfig& reward) {
    using enum ThanksGivingFundActivityModel::Stage;
    auto stage = activity().GetStage(reward.Day - 1);
    cell.DayText->SetText(Text("UI_daily_bonus_day", reward.Day));
    CommonUtils::SetRewardIconAndCount(*cell.IconImage, cell.AmountText, reward.Reward, reward.RewardCount);
    cell.Image->SetSprite(stage == E_CanClaim ? "UICommon:card_selected" : "UICommon:card");
    cell.transform->GetOrAdd<CanvasGroup>().Alpha = stage == E_Missed ? 0.4f : 1;
    cell.DoneTransform->SetActive(stage == E_Claimed);
}

void ThanksGivingFundUIController::Claim() {
    const ThanksGivingFundRewardConfig* reward = activity().SignIn();
    if (reward) CommonGetRewardController::Open({{reward->Reward, reward->RewardCount}});
}

namespace {

// Explains the fund. A tap anywhere closes it.
class ThanksGivingFundHelpUIController : public UIActivityWindow<ThanksGivingFundActivityModel, FundHelpUIView> {
    void PrivateAwake() override {
        view.Button->OnClick([this] { Close(); });
        view.Button->IgnoreClicks();                 // until it has opened
    }
};
WINDOW(ThanksGivingFundHelpUIController, "ActivityFund/FundHelpUI")

// ---- In the lobby

class ThanksGivingFundButtonController : public ActivityButtonOf<FundButtonView> {
public:
    static bool Shown() { return ThanksGivingFundActivityModel::Instance().IsShown(); }

private:
    void PrivateAwake() override { view.Button->OnClick([] { ThanksGivingFundUIController::Open(); }); }
    void Refresh() override {
        const auto& fund = ThanksGivingFundActivityModel::Instance();
        view.ReminderTransform->SetActive(fund.CanSignIn());
        view.TimeText->SetText(fund.GetStateLastTimeString());
    }
};
ACTIVITY_BUTTON(ThanksGivingFundButtonController, 11, "ActivityFund/FundButton")

}  // namespace
