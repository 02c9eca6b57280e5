// What the pass shows by itself: its notices, and what earlier seasons still owed.
#include "engine/data/Preferences.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/sound/Sound.h"
#include "game/activity/battle_pass/BattlePassMainUIController.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/activity/battle_pass/BattlePassWindows.h"
#include "game/config/Text.h"
#include "game/core/DateTime.h"
#include "game/core/GameDay.h"
#include "game/core/OwnedBy.h"
#include "game/core/TextUtils.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/save/StoragePasses.h"
#include "game/services/ZIRA.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "views/BattlePassLoginUIView.h"
#include "views/BattlePassNoticeView.h"

namespace {

constexpr const char *loginPath = "BattlePass/BattlePassLoginUI", *startPath = "BattlePass/BattlePassStartNotice",
                     *luckyPath = "BattlePass/BattlePassChaseNotice", *lastDaysPath = "BattlePass/BattlePassComingToAnEndNotice",
                     *rewardPath = "BattlePass/BattlePassEndNotice", *coinsPath = "BattlePass/BattlePassExpHelp", *overPath = "Common/BattlePassEnd";

// The season's poster; a tap anywhere leads on to the pass.
class BattlePassLoginUIController : public UIActivityWindow<BattlePassActivityModel, BattlePassLoginUIView> {
private:
    Node* BackKeyButton() const override { return &*view.GoButtonTransform; }
    void PrivateAwake() override {
        DateTime first = DateTime::FromMilliseconds(activity().StartTime()), last = DateTime::FromMilliseconds(activity().EndTime());
        view.TimeText->SetText(Text("UI_pass_days", first.Text("MM"), first.Text("dd"), last.Text("MM"), last.Text("dd")));
        view.Button->OnClick([this] { Go(); });
        view.Button->IgnoreClicks();                 // it opens by itself, perhaps where the player has just closed another window
        view.GoButtonButton->OnClick([this] { Go(); });
        Saved<bool>& opened = activity().storage()->IsOpenedLoginUI;
        ZIRA::Instance().SendGameEvent(opened ? GameEventType::GameEventHalloweenInvitation : GameEventType::GameEventHalloweenFirstInvitation);
        opened = true;
    }
    void Go() {
        if (std::exchange(going, true)) return;
        Sound::Instance().PlayEffect("sfx_Pumpkin_laugh");
        Animator::PlayThen(view.RootTransform, "BattlePassLoginUI_disappear", OwnedBy(*this, [this] {
            if (!BattlePassMainUIController::Open(UIWindowType::PopupTip)) return Close();
            Tween::After(0.3f, [this] { CloseWindowWithinUIMgr(); }).RealTime().On(*this);   // the sky stays until the pass covers it
        }));
    }
    bool going = false;
};
WINDOW(BattlePassLoginUIController, loginPath)

// The window of all short messages. Most show how long they hold, and the button of those about this season leads to the pass if there is
// something to do.
class BattlePassNoticeController : public WindowOf<BattlePassNoticeView> {
private:
    void PrivateAwake() override {
        bool isLucky = WindowName() == luckyPath, isOver = WindowName() == overPath, isHelp = WindowName() == coinsPath;
        bool leads = !isLucky && !isOver && !isHelp && (Pass().state() == ActivityEntity::State::Running || Pass().hasUnclaimedReward());
        if (!leads) view.OkWordText->SetTerm("UI_button_ok");
        if (WindowName() == rewardPath && !leads) view.MessageText->SetTerm("UI_pass_reward_done");
        if (isOver && Pass().state() == ActivityEntity::State::Running) view.MessageText->SetTerm("UI_pass_over_next");
        if (isHelp)
            view.MessageText->SetText(Text(
                "UI_pass_coins_help", Pass().GetConst(PassConst::WinCoins), Pass().GetConst(PassConst::HardWinCoins)));
        view.OkButtonButton->OnClick([this, leads] {
            Close();
            if (leads) BattlePassMainUIController::Open();
        });
        if (isHelp) Sound::Instance().PlayEffect("sfx_bp_topoints");
        view.TimerGroupTransform->SetActive(!isOver && !isHelp);
        if (isOver || isHelp) return;
        CommonUtils::CountDown(*view.TimeText, [isLucky] { return isLucky ? Pass().luckyDaysLastTime() : Pass().GetStateLastTime(); },
                               [this] { Close(); });
    }
};
WINDOW(BattlePassNoticeController, startPath, luckyPath, lastDaysPath, rewardPath, coinsPath, overPath)

}  // namespace

// ---- Notices that open by themselves

static bool ShowOnceADay(int kind, const char* path, UIWindowType type = UIWindowType::PopupTip) {
    std::string key = BattlePassActivityModel::NoticeKey(kind);
    if (GameDay::IsToday(ParseNumber<int64_t>(Preferences::Instance().GetText(key)).value_or(0))) return false;
    if (!UIManager::Instance().OpenWindow(path, type)) return false;
    Preferences::Instance().SetText(key, std::to_string(GameDay::Now()));
    return true;
}

// Pays what the player had reached, but not claimed, in seasons that are over.
CHECK_STEP(CheckSeasonPrize) {
    RewardList rewards = Pass().TakeLeftovers();
    if (rewards.Empty()) return false;
    CommonGetRewardController::Open(rewards, {}, Text("UI_pass_leftovers"));
    return true;
}

// The poster for players without a ticket, and a notice on each lucky day. After the season, the pass itself while something is unclaimed.
CHECK_STEP(CheckBattlePass) {
    Pass().UpdateState();
    if (!Pass().IsOngoing()) return false;
    if (Pass().state() == ActivityEntity::State::Running)
        return (!Pass().goldenTicketState() && ShowOnceADay(0, loginPath)) ||
               (Pass().luckyDaysLastTime() > 0 && ShowOnceADay(2, luckyPath));
    if (!Pass().hasUnclaimedReward()) return false;
    Pass().WriteInfoToSaveData({Pass().ActivityId(), Pass().EndTime(), true});
    return ShowOnceADay(3, BattlePassMainUIController::Path, UIWindowType::Normal);
}

// A season has ended while the player was away.
bool BattlePassWindows::TryOpenLastActivityEndWindow() {
    BattlePassActivityModel::Info last = Pass().GetInfoFromSaveData();
    bool runs = last.season == Pass().ActivityId() && Pass().state() != ActivityEntity::State::Ended;
    if (last.season.empty() || last.toldOfEnd || runs || GameDay::Now() < last.end || !ClientMgr::Instance().InitFromServer) return false;
    bool next = Pass().state() == ActivityEntity::State::Running;
    Pass().WriteInfoToSaveData(next ? BattlePassActivityModel::Info{Pass().ActivityId(), Pass().EndTime()}
                                    : BattlePassActivityModel::Info{last.season, last.end, true});
    return UIManager::Instance().OpenWindow(overPath, UIWindowType::PopupTip);
}
