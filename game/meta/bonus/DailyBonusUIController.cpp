#include "game/meta/bonus/DailyBonusUIController.h"

#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/BonusTables.h"
#include "game/config/Text.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RewardUtils.h"
#include "game/guide/checkchain/LobbyEvents.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/meta/bonus/DailyBonusModel.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"

WINDOW(DailyBonusUIController, "Common/DailyBonusUI")

static bool CanClaim(int day) { return DailyBonusModel::Instance().GetDailyBonusState(day) == DailyBonusModel::BonusState::CanClaim; }

void DailyBonusUIController::PrivateAwake() {
    view.NextButtonButton->OnClick([this] { OnClaimButtonClick(); });
    view.DoubleBonusButtonButton->OnClick([this] { OnDoubleClaimButtonClick(); });
    RefreshUI();
    // Midnight changes the day, or makes tomorrow's present today's.
    Tween::Every(1, [this] {
        int day = DailyBonusModel::Instance().ShowDay();
        if (day != shown || CanClaim(day) != claimable) RefreshUI();
    }).On(*this);
    if (!WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_DailyBonus)) {
        WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_DailyBonus);
        ZIRA::Instance().SendGameEvent(GameEventType::GameEventGuideSignIn);
    }
    if (view.DoubleBonusButtonTransform->Active()) ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoShow, "E_DailyBonus");
}

static void ShowPresent(Image& icon, Label& count, const DailyBonusConfig& row, int ratio = 1) {
    CommonUtils::SetRewardIconAndCount(icon, &count, DailyBonusModel::RewardId(row), ratio * row.Reward, -1, "");
    if (!row.Image.empty()) icon.SetSprite("UICommon:" + row.Image);
}

void DailyBonusUIController::RefreshUI() {
    DailyBonusModel& model = DailyBonusModel::Instance();
    int today = shown = model.ShowDay();
    claimable = CanClaim(today);
    for (int day = 1; DayCellView* cell : view.DayViews()) {
        if (const DailyBonusConfig* row = DailyBonusModel::Row(day)) ShowPresent(*cell->IconImage, *cell->AmountText, *row);
        cell->DayText->SetText(Text("UI_daily_bonus_day", day));
        cell->DoneTransform->SetActive(day < today);
        cell->Image->SetSprite(day == today && claimable           ? "UICommon:card_selected"
                               : day == DailyBonusModel::DailyDays ? "UICommon:cell_gold"
                                                                   : "UICommon:card");
        ++day;
    }
    if (const DailyBonusConfig* row = DailyBonusModel::Row(today)) ShowPresent(*view.PresentImage, *view.CountText, *row);
    view.ShowImage->SetSprite(claimable ? "UICommon:banner_gold" : "UICommon:cell_blue");
    view.WhenText->SetText(Text(!claimable                 ? "UI_daily_bonus_tomorrow"
                                : model.IsBackAtFirstDay() ? "UI_daily_bonus_again"
                                                           : "UI_daily_bonus_today"));
    view.NextText->SetText(Text(claimable ? "UI_button_claim_text" : "UI_button_ok"));
    view.DoubleBonusButtonTransform->SetActive(claimable && AdLogicManager::Instance().ShouldShowRV(RewardedVideoPositionEnum::E_DailyBonus, true));
    view.NextButtonTransform->SetActive(true);
}

void DailyBonusUIController::OnClaimButtonClick() {
    if (claimable) return Claim(1);
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventCloseDaiyBonus);
    Close();
}

// A player who watched the video to its end gets the present, even if the window is gone.
void DailyBonusUIController::OnDoubleClaimButtonClick() {
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventRewardVideoTap, "E_DailyBonus");
    AdLogicManager::Instance().TryShowRewardedVideo(
        RewardedVideoPositionEnum::E_DailyBonus, [window = Ref<DailyBonusUIController>(this)](bool watched) {
            if (!watched) return;
            if (window) window->Claim(2);
            else DailyBonusModel::Instance().ClaimBonus(2);
        });
}

// If a new day has begun since the window opened, the player first sees its present; but after a video it is given at once. Tomorrow's
// present is shown when today's has flown to its place.
void DailyBonusUIController::Claim(int ratio) {
    if (ratio == 1 && DailyBonusModel::Instance().ShowDay() != shown) return RefreshUI();
    int day = DailyBonusModel::Instance().ClaimBonus(ratio);
    if (!day) return RefreshUI();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventClaimDaiyBonus, std::to_string(day));
    shown = DailyBonusModel::Instance().ShowDay();
    claimable = false;
    view.NextButtonTransform->SetActive(false);
    view.DoubleBonusButtonTransform->SetActive(false);
    const DailyBonusConfig& row = *DailyBonusModel::Row(day);
    ShowPresent(*view.PresentImage, *view.CountText, row, ratio);
    constexpr float flight = 1.2f;
    EffectManager::Instance().FlyReward(DailyBonusModel::RewardId(row), ratio * row.Reward, view.PresentTransform->World(), flight);
    Tween::After(flight, [this] {                    // the bar that counts the present may stay a little longer
        Node& card = *view.ShowTransform;            // turns over
        Sequence().Append(Tween::Scale(card, {0, 1}, 0.12f).Ease(Ease::InSine))
                  .Call([this] { RefreshUI(); })
                  .Append(Tween::Scale(card, 1, 0.2f).Ease(Ease::OutBack))
                  .On(*this);
    }).On(*this);
}

void DailyBonusUIController::OnCloseWindow(bool) {
    EventDispatcher::Raise(RefreshLobbyEvent{});
}
