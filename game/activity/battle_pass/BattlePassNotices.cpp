// What the pass says by itself: one thing a day at most, and that a lucky day has begun.
#include "engine/data/Preferences.h"
#include "engine/motion/Animator.h"
#include "engine/sound/Sound.h"
#include "game/activity/battle_pass/BattlePassMainUIController.h"
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/activity/battle_pass/BattlePassWindows.h"
#include "game/activity/checkchain/CheckStep.h"
#include "game/config/Text.h"
#include "game/core/MomentText.h"
#include "game/core/OwnedBy.h"
#include "game/core/TextUtils.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/net/GameDay.h"
#include "game/save/StoragePasses.h"
#include "game/services/ZIRA.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/TipBoxController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "views/BattlePassLoginUIView.h"
#include "views/BattlePassNoticeView.h"

namespace {

constexpr const char *loginPath = "BattlePass/BattlePassLoginUI", *startPath = "BattlePass/BattlePassStartNotice",
                     *luckyPath = "BattlePass/BattlePassChaseNotice", *lastDaysPath = "BattlePass/BattlePassComingToAnEndNotice",
                     *rewardPath = "BattlePass/BattlePassEndNotice", *coinsPath = "BattlePass/BattlePassExpHelp", *overPath = "Common/BattlePassEnd";

// The season as a picture; a tap anywhere leads on to the pass.
class BattlePassLoginUIController : public UIActivityWindow<BattlePassActivityModel, BattlePassLoginUIView> {
private:
    Node* WayOut() const override { return &*view.GoButtonTransform; }
    void PrivateAwake() override {
        DateTime first = DateTime::After1970(activity().StartTime()), last = DateTime::After1970(activity().EndTime());
        view.TimeText->SetText(Text("UI_pass_days", first.day, CommonUtils::MonthText(first), last.day, CommonUtils::MonthText(last)));
        view.Button->OnClick([this] { Go(); });
        view.GoButtonButton->OnClick([this] { Go(); });
        Saved<bool>& opened = activity().storage()->IsOpenedLoginUI;
        ZIRA::Instance().SendGameEvent(opened ? GameEventType::GameEventHalloweenInvitation : GameEventType::GameEventHalloweenFirstInvitation);
        opened = true;
    }
    void Go() {
        if (std::exchange(going, true)) return;
        Sound::Instance().PlayEffect("sfx_Pumpkin_laugh");
        Animator::PlayThen(view.RootTransform, "BattlePassLoginUI_disappear", OwnedBy(*this, [this] {
            Close();
            BattlePassMainUIController::Open();
        }));
    }
    bool going = false;
};
WINDOW(BattlePassLoginUIController, loginPath)

// One thing to know, and how long it lasts. Its button leads to the pass when there is something to do.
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
        if (isLucky || isHelp) Sound::Instance().PlayEffect(isLucky ? "sfx_bpstart_double" : "sfx_bp_topoints");
        view.TimerGroupTransform->SetActive(!isOver && !isHelp);
        if (isOver || isHelp) return;
        CommonUtils::CountDown(*view.TimeText, [isLucky] { return isLucky ? Pass().luckyDaysLastTime() : Pass().GetStateLastTime(); },
                               [this] { Close(); });
    }
};
WINDOW(BattlePassNoticeController, startPath, luckyPath, lastDaysPath, rewardPath, coinsPath, overPath)

// ---- Whose turn it is

constexpr const char *lastNotice = "BattlePassLastNoticeWindowOpenTime", *lastLuck = "BattlePassLastLuckyNotice";

int64_t TimeOf(const char* note) { return ParseNumber<int64_t>(Preferences::Instance().GetText(note)).value_or(0); }

bool Open(const char* path) {
    UIWindowType type = path == BattlePassMainUIView::AssetPath4UIWindow ? UIWindowType::Normal : UIWindowType::PopupTip;
    if (!UIManager::Instance().OpenWindow(path, type)) return false;
    std::string now = std::to_string(GameDay::Now());
    Preferences::Instance().SetText(lastNotice, now);
    if (Pass().luckyDaysLastTime() > 0) Preferences::Instance().SetText(lastLuck, now);   // said, or seen in the pass to which it leads
    return true;
}

// Who has bought the ticket hears only of what is new: a lucky day, and the season's last one. The others are reminded when they have
// heard nothing for a week.
const char* NoticeOfToday() {
    bool ticket = Pass().goldenTicketState(), knows = Pass().storage()->IsOpenedMainUI;
    int64_t left = Pass().GetActivityLeftTime();
    if (!knows && !Pass().storage()->IsOpenedLoginUI) return loginPath;
    if (Pass().GetLevelupCache()) return BattlePassMainUIView::AssetPath4UIWindow;   // he has climbed since he looked last
    if (Pass().luckyDaysLastTime() > 0) return luckyPath;
    if (left < (ticket ? 1 : 3) * GameDay::day) return lastDaysPath;
    if (ticket) return nullptr;
    if (!knows && Pass().GetDayNum() == 0) return startPath;
    return GameDay::Now() - TimeOf(lastNotice) >= 7 * GameDay::day ? loginPath : nullptr;
}

// A season has ended while he was away.
bool TryOpenLastActivityEndWindow() {
    BattlePassActivityModel::Info last = Pass().GetInfoFromSaveData();
    bool runs = last.season == Pass().ActivityId() && Pass().state() != ActivityEntity::State::Ended;
    if (last.season.empty() || last.told || runs || GameDay::Now() < last.end || !ClientMgr::Instance().InitFromServer) return false;
    bool next = Pass().state() == ActivityEntity::State::Running;
    Pass().WriteInfoToSaveData(next ? BattlePassActivityModel::Info{Pass().ActivityId(), Pass().EndTime()}
                                    : BattlePassActivityModel::Info{last.season, last.end, true});
    return UIManager::Instance().OpenWindow(overPath, UIWindowType::PopupTip);
}

}  // namespace

// What he had reached in a season that is over.
CHECK_STEP(CheckSeasonPrize) {
    RewardList rewards = Pass().TakeLeftovers();
    if (rewards.Empty()) return false;
    CommonGetRewardController::Open(rewards, {}, Text("UI_pass_leftovers"));
    return true;
}

CHECK_STEP(CheckBattlePass) {
    Pass().UpdateState();
    if (TryOpenLastActivityEndWindow()) return true;
    if (!Pass().TakesGoods()) return false;
    // Luck may begin after he was told something else, and be over when he next comes.
    if (GameDay::IsToday(TimeOf(lastNotice)))
        return Pass().luckyDaysLastTime() > 0 && !GameDay::IsToday(TimeOf(lastLuck)) && Open(luckyPath);
    if (Pass().state() == ActivityEntity::State::Running) {
        const char* path = NoticeOfToday();
        return path && Open(path);
    }
    // Told once, and then each day as long as something waits for him.
    bool told = Pass().GetInfoFromSaveData().told;
    Pass().WriteInfoToSaveData({Pass().ActivityId(), Pass().EndTime(), true});
    return (!told || Pass().hasUnclaimedReward()) && Open(rewardPath);
}

void BattlePassWindows::ExplainCoins(const Node& at) {
    if (Pass().state() != ActivityEntity::State::Running) return TipBoxController::ShowTipMsg(Text("UI_pass_reward_done"), at);
    if (Pass().currentLevel() <= Pass().maxLevel()) return void(UIManager::Instance().OpenWindow(coinsPath, UIWindowType::PopupTip));
    int missing = Pass().GetLevelUpCoins(Pass().currentLevel()) - Pass().currentCoins();
    TipBoxController::ShowTipMsg(missing > 0 ? Text("UI_pass_chests_later", missing) : Text("UI_pass_moon_full"), at);
}
