#include "game/activity/challenge/weekly_win_streak/WinStreakNewModel.h"

#include "engine/ui/Controls.h"
#include "game/activity/challenge/weekly_win_streak/WinStreakNewUIController.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/GameDay.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/net/APIManager.h"
#include "game/save/StorageChallenges.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/services/ZIRA.h"
#include "game/ui/UiUtils.h"
#include "game/world/CareerUtils.h"
#include "game/world/ClientMgr.h"
#include "views/WinStreakNewHangTagView.h"

LEVEL_PART(WinStreakNewModel, 10)

static constexpr int half = WinStreakNewModel::Boxes / 2, completed = 3;

static const GlobalConfig& Rules() { return GameConfigManager::Instance().GlobalConfig; }
static int64_t ServerTime() { return APIManager::Instance().GetServerTime(); }
static auto& Records() { return PlayerSave().WinStreakNew; }
static bool IsUnlocked() { return CommonUtils::IsOpenAfter(Rules().WinningStreakStartLevel); }
static int64_t BeginOf(const StorageCookWinStreakNew& record) { return ParseNumber<int64_t>(record.Id.Get()).value_or(0); }

// ---- When it runs

const WinStreakNewConfig* WinStreakNewModel::GetConfig() const {
    const auto& rows = GameConfigManager::Instance().WinStreakNewConfigs;
    bool usable = !rows.empty() && rows[0].Items.size() == Boxes && std::ranges::all_of(rows[0].Items, [](auto& box) { return box.WinCount > 0; });
    return usable ? &rows[0] : nullptr;
}

// None between two periods, without usable tables, and until the server's time is known. The level that opens the streak only matters for a
// player's first period.
std::optional<WinStreakNewModel::Period> WinStreakNewModel::CurrentPeriod() const {
    if (!GetConfig() || !APIManager::Instance().KnowsServerTime() || (Records().Empty() && !IsUnlocked())) return {};
    int64_t now = ServerTime();
    for (const auto& [id, record] : Records())
        if (int64_t begin = BeginOf(*record); record->IsFirst && begin <= now && now < begin + record->Duration)
            return Period{begin, record->Duration, true};
    int64_t today = now / GameDay::day, monday = (today - (today + 3) % 7) * GameDay::day;      // 1970 began on a Thursday
    for (size_t i = 0; i < std::min(Rules().WinningStreakStartTime.size(), Rules().WinningStreakLastTime.size()); ++i) {
        Period period{monday + Rules().WinningStreakStartTime[i] * int64_t{1000}, Rules().WinningStreakLastTime[i] * int64_t{1000}};
        if (period.begin <= now && now < period.begin + period.length) return period;
    }
    return {};
}

const StorageCookWinStreakNew* WinStreakNewModel::FindRecord() const {
    std::optional<Period> period = CurrentPeriod();
    return period ? Records().Find(std::to_string(period->begin)) : nullptr;
}

StorageCookWinStreakNew* WinStreakNewModel::Record() {
    std::optional<Period> period = CurrentPeriod();
    if (!period) return nullptr;
    std::string id = std::to_string(period->begin);
    StorageCookWinStreakNew& record = Records().GetOrAdd(id);
    if (record.Id.Get() == id) return &record;
    record.Id = id;
    record.Duration = period->length;
    while (Records().Size() > 3) Records().Remove(std::string(Records().begin()->first));   // only the last period still matters
    return &record;
}

StorageCookWinStreakNew* WinStreakNewModel::PreviousRecord() const {
    std::optional<Period> period = CurrentPeriod();
    int64_t now = ServerTime();
    StorageCookWinStreakNew* newest = nullptr;
    for (auto& [id, record] : Records()) {
        int64_t begin = BeginOf(*record);
        bool over = begin + record->Duration <= now && (!period || begin < period->begin);
        if (over && (!newest || begin > BeginOf(*newest))) newest = record;
    }
    return newest;
}

bool WinStreakNewModel::IsOpen() const { return !ClientMgr::Instance().IsMap99 && GetStateLastTime() > 0; }

// Also in the holiday kitchen: wins don't count there, but a lost level ends the streak all the same.
bool WinStreakNewModel::TakesPart(const LevelCollection&) const { return GetStateLastTime() > 0 || lastWin || FirstPeriodStartsNow(); }

int64_t WinStreakNewModel::GetStateLastTime() const {
    std::optional<Period> period = CurrentPeriod();
    const StorageCookWinStreakNew* record = FindRecord();
    return !period || (record && record->State >= completed) ? 0 : period->begin + period->length - ServerTime();
}

int WinStreakNewModel::WinCount() const { return FindRecord() ? FindRecord()->WinCount.Get() : 0; }
int WinStreakNewModel::Level() const { return FindRecord() ? std::clamp(FindRecord()->Level.Get(), 0, Boxes) : 0; }

// Players who have just come far enough needn't wait for the day on which it usually starts.
bool WinStreakNewModel::FirstPeriodStartsNow() const {
    bool newHere = IsUnlocked() && !CommonUtils::IsOpenAfter(Rules().WinningStreakStartLevel + 1);
    return newHere && GetConfig() && APIManager::Instance().KnowsServerTime() && Records().Empty();
}

void WinStreakNewModel::CheckState() {
    if (!FirstPeriodStartsNow()) return;
    std::string id = std::to_string(ServerTime());
    StorageCookWinStreakNew& record = Records().GetOrAdd(id);
    record.Id = id;
    record.IsFirst = true;
    record.Duration = Rules().WinningStreakLastTime_FirstTime * int64_t{1000};
}

// ---- In levels

void WinStreakNewModel::OnLevelBegin(LevelCollection& level) {
    if (level.IsMap99) return;
    CheckState();
    if (StorageCookWinStreakNew* record = Record()) record->AllPoint = record->AllPoint + 1;
}

void WinStreakNewModel::SaveResult(LevelCollection& level) {
    lastWin.reset();
    if (level.IsMap99) return;
    CheckState();                                    // this may be the win that lets the player in
    StorageCookWinStreakNew* record = Record();
    int boxes = record ? std::clamp(record->Level.Get(), 0, Boxes) : 0;
    if (!record || record->State >= completed || boxes >= Boxes) return;   // a broken save may have all boxes, but another State
    Win win{.before = record->WinCount, .level = boxes};
    const WinStreakNewConfig::Item& box = GetConfig()->Items[static_cast<size_t>(boxes)];
    record->WinCount = record->WinCount + 1;
    record->ContinuWin1 = record->ContinuWin1 + 1;
    record->ContinuWin = std::max(record->ContinuWin.Get(), record->ContinuWin1.Get());
    win.opened = record->WinCount >= box.WinCount;
    if (win.opened) {
        record->Level = boxes + 1;
        if (boxes + 1 == half) record->WinCount = 0;
        if (boxes + 1 == Boxes) {
            record->State = completed;
            SendBI(*record);
        }
        win.rewards = CommonUtils::SumOfRewards(box.RewardID, box.RewardCount);
        CommonUtils::AddRewards(win.rewards, {ItemChangeReason::PassLevel});
    }
    lastWin = std::move(win);
}

// A level lost in the holiday kitchen doesn't end the row that is reported to analytics.
void WinStreakNewModel::OnLevelLost(LevelCollection& level, bool) {
    lastWin.reset();
    StorageCookWinStreakNew* record = Record();
    if (!record) return;
    record->WinCount = 0;
    if (!level.IsMap99) record->ContinuWin1 = 0;
}

bool WinStreakNewModel::WarnBeforeGivingUp(LevelCollection& level, const std::function<void()>& goBack,
                                           const std::function<void()>& lose, bool failed) {
    return !level.IsMap99 && WinCount() > 0 &&
           WinStreakNewUIController::OpenWarning(failed, ActivityUtils::OtherLosses(level, this, failed), goBack, lose);
}

// Players who leave without failing are asked by WarnBeforeGivingUp.
std::string WinStreakNewModel::AtStake(const LevelCollection& level, bool failed) const {
    return failed && !level.IsMap99 && WinCount() > 0 ? Text("UI_winweek_stake") : "";
}

bool WinStreakNewModel::ShowAfterVictory(LevelCollection&, const std::function<void()>& next) {
    // After the win that lets the player in, the lobby opens the same window in a moment, with this win.
    if (lastWin && !lastWin->opened && FindRecord() && !FindRecord()->IsOpenStart) lastWin.reset();
    return lastWin && WinStreakNewUIController::OpenWin(*TakeWin(), next);
}

// ---- In the lobby

bool WinStreakNewModel::OpenResult() {
    StorageCookWinStreakNew* now = FindRecord() ? Record() : nullptr;
    StorageCookWinStreakNew* before = PreviousRecord();
    bool won = now && now->State >= completed && !now->IsOpenResult;
    StorageCookWinStreakNew* ended = won ? now : before;
    if (!ended || ended->IsOpenResult) return false;
    SendBI(*ended);
    if (!WinStreakNewUIController::OpenResult(ended->State >= completed)) return false;
    ended->IsOpenResult = true;
    if (before) before->IsOpenResult = true;
    return true;
}

bool WinStreakNewModel::OpenStart() {
    if (GetStateLastTime() <= 0 || (FindRecord() && FindRecord()->IsOpenStart) || !WinStreakNewUIController::Open()) return false;
    Record()->IsOpenStart = true;
    return true;
}

CHECK_STEP(TheFirstCheck) {
    WinStreakNewModel::Instance().CheckState();
    WinStreakNewModel::Instance().TakeWin();         // if it couldn't be shown, its box counts now
    return false;
}
CHECK_STEP(CheckOpenWinStreakNewResultUI) { return WinStreakNewModel::Instance().OpenResult(); }
CHECK_STEP(CheckOpenWinStreakNewOpenUI) { return WinStreakNewModel::Instance().OpenStart(); }

static std::string DateOf(int64_t time) { return Utils::GetTimeStampDateString(static_cast<double>(time), "yyyy-MM-dd HH:mm:ss"); }

void WinStreakNewModel::ReportFirstLook() {
    StorageCookWinStreakNew* record = Record();
    if (!record || record->KnowTime != 0) return;
    record->KnowTime = ServerTime();
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventWinstreakBegintime, DateOf(BeginOf(*record)), DateOf(record->KnowTime));
}

bool WinStreakNewModel::MakeSign(const CopyConfig&, Node& place) {
    WinStreakNewHangTagView tag;
    if (!IsOpen() || !tag.Make(&place)) return false;
    tag.Button->OnClick([bubble = Ref<Node>(*tag.BubbleTransform)] { CommonUtils::ShowUntilTap(*bubble); });
    return true;
}

void WinStreakNewModel::SendBI(StorageCookWinStreakNew& record) {
    if (record.IsSenBI) return;
    record.IsSenBI = true;
    int64_t begin = BeginOf(record);
    std::string start = DateOf(begin);
    bool second = record.Level >= half;
    const WinStreakNewConfig* rules = WinStreakNewModel::Instance().GetConfig();
    int whole = rules ? rules->Items[half - 1].WinCount : 0;
    int wins = record.WinCount;
    ZIRA& reports = ZIRA::Instance();
    reports.SendGameEvent(GameEventType::GameEventWinstreakSuccessendtime, start, std::to_string((ServerTime() - begin) / 1000));
    reports.SendGameEvent(GameEventType::GameEventWinstreakMaxwinstreakcount, start, std::to_string(record.ContinuWin));
    reports.SendGameEvent(GameEventType::GameEventWinstreakEnterlevelcount, start, std::to_string(record.AllPoint));
    reports.SendGameEvent(GameEventType::GameEventWinstreakStreak, start, std::to_string(second ? whole : wins), std::to_string(second ? wins : 0));
}
