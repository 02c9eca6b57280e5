#include "game/activity/challenge/endless/EndlessActivityModel.h"

#include "engine/data/Preferences.h"
#include "engine/draw/Sprite.h"
#include "game/activity/challenge/endless/EndlessActivityEnergyModel.h"
#include "game/activity/challenge/endless/EndlessGameUIController.h"
#include "game/activity/challenge/endless/EndlessMainUIController.h"
#include "game/activity/challenge/endless/EndlessWindows.h"
#include "game/activity/challenge/endless/RankingModel.h"
#include "game/activity/framework/ActivityUtils.h"
#include "game/config/activity/EndlessActivityConfigManager.h"
#include "game/config/LocalizationManager.h"
#include "game/config/MapConfigSet.h"
#include "game/economy/DiamondModel.h"
#include "game/level/session/GameCommonConst.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/voziver/DeskController.h"
#include "game/net/APIManager.h"
#include "game/net/GameDay.h"
#include "game/save/StorageActivity.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/OpsEvent.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/ClientMgr.h"

ACTIVITY(EndlessActivityModel, EActivityType::OPS_EVENT_TYPE_ENDLESS)
LEVEL_ACTIVITY(EndlessActivityModel)

// What the running game has cost, so that it can be given back when the program ends first: gems, or a free game.
static constexpr const char* paidGame = "PaidTournamentGame";
static constexpr int freeGame = -1;

static EndlessActivityConfigManager& Config() { return EndlessActivityConfigManager::Instance(); }

// The place is kept for the next run, which may begin without a connection.
void EndlessActivityModel::Created() {
    Keep(EventDispatcher::Listen([this](const RankingChangedEvent&) {
        if (RankingModel::Instance().Find(ActivityId())) GetStorageActivityData().RankDataCache = GetMyRankNum();
    }));
}

bool EndlessActivityModel::TakeConfig(const std::string& json) { return Config().InitConfigs(json); }

bool EndlessActivityModel::CheckCondition() const {
    const EndlessActivityConfig* rules = GetActivityConfig();
    return rules && Config().GetEndlessLevelConfig() && ClientMgr::Instance().MaxLevel() >= rules->PlayerMinLevel;
}

bool EndlessActivityModel::IsActivityInReward() const {
    return ActivityEntity::IsActivityInReward() && CheckCondition() && !GetStorageActivityData().IsGetFinalReward;
}

const EndlessActivityConfig* EndlessActivityModel::GetActivityConfig() const { return ActivityId().empty() ? nullptr : Config().GetEndlessConfig(); }

StorageCookEndlessActivity& EndlessActivityModel::GetStorageActivityData() const {
    auto& all = PlayerSave().ActivityDataNew.ActivityEndless;
    if (StorageCookEndlessActivity* known = all.Find(StorageKey())) return *known;
    StorageCookEndlessActivity& record = all.GetOrAdd(StorageKey());
    record.FreeGameCount = GetActivityConfig() ? GetActivityConfig()->FreetimeMax : 0;
    record.LastAddFreeTimestamp = GameDay::Now();
    return record;
}

void EndlessActivityModel::OnNewSeason() {
    playing = asksForPrize = false;
    last = {};
    opened = {};
    committed = 0;
}

// ---- A game

bool EndlessActivityModel::Play(std::vector<BoostTypeEnum> boosts, bool diamonds) {
    withDiamonds = diamonds;
    return ActivityUtils::PlayLevel(ActivityType(), 1, std::move(boosts));
}

// When the kitchen stands: who does not get so far has paid nothing. A free game may have come back on the way.
bool EndlessActivityModel::Pay(LevelCollection&) {
    bool agreed = std::exchange(withDiamonds, false);
    if (!IsActivityOpened()) return false;
    int price = GetActivityConfig()->BuyDiamond;
    if (EndlessActivityEnergyModel::Instance().CostEnergy(1)) price = freeGame;
    else if (!agreed || !DiamondModel::Instance().CostDiamond(price, {ItemChangeReason::BuyEventAttempt, "", ActivityId()})) return false;
    Preferences::Instance().SetInt(paidGame, price);
    StorageManager::Instance().SaveToLocal();
    return playing = true;
}

void EndlessActivityModel::GiveBackUnplayed() {
    playing = false;
    int paid = Preferences::Instance().GetInt(paidGame);
    if (paid == 0 || (paid == freeGame && !GetActivityConfig())) return;
    Preferences::Instance().Delete(paidGame);
    if (paid == freeGame) EndlessActivityEnergyModel::Instance().AddEnergy(1);
    else DiamondModel::Instance().AddDiamond(paid, {ItemChangeReason::BuyEventAttempt, "", ActivityId()});
    StorageManager::Instance().SaveToLocal();
}

void EndlessActivityModel::Finish(const LevelCollection& level) {
    if (!std::exchange(playing, false)) return;
    Preferences::Instance().Delete(paidGame);
    const LevelResult& result = *level.LevelResult;
    int score = result.CurrentScore;
    const EndlessActivityConfig& rules = *GetActivityConfig();
    float part = std::sqrt(std::max(rules.FloatA * static_cast<float>(score) + rules.FloatB, 0.0f));
    last = {.Score = score,
            .ComboCoin = result.ComboCoin,
            .RankPercent = static_cast<int>(std::min(part * 100, 99.0f)),
            .IsNewRecord = score > GetHistoryBestScore(),
            .Doubled = result.UseDoubleCoinBoost};
    SavaBestScore(score);
    OpenDailyBoxes();
    if (last.IsNewRecord) CommitLocalBestScore({});
    StorageManager::Instance().SaveToLocal();
}

// ---- Scores

std::string EndlessActivityModel::Today() const { return std::to_string(GetDayNum(std::min(GameDay::Now(), EndTime() - 1))); }

int EndlessActivityModel::GetOneDayMaxScore() const { return GetStorageActivityData().MaxScoreDetail.Get(Today()); }

void EndlessActivityModel::SavaBestScore(int score) {
    if (score > GetOneDayMaxScore()) GetStorageActivityData().MaxScoreDetail.Set(Today(), score);
}

int EndlessActivityModel::GetHistoryBestScore() const {
    int best = 0;
    for (auto& [day, score] : GetStorageActivityData().MaxScoreDetail) best = std::max(best, score);
    return best;
}

// ---- The day's bowls

static std::string KeyOf(int box) { return fmt::format("dailyReward{}", box); }

bool EndlessActivityModel::IsDailyBoxOpen(int box) const {
    const StorageCookEndlessDailyReward* today = GetStorageActivityData().RewardClaimDetail.Find(Today());
    return today && today->DailyRewardClaim.Get(KeyOf(box));
}

void EndlessActivityModel::OpenDailyBoxes() {
    const EndlessActivityConfig* rules = GetActivityConfig();
    for (int box = 1; rules && box <= boxes; ++box) {
        if (IsDailyBoxOpen(box) || GetOneDayMaxScore() < rules->GetDailyRewardScore(box)) continue;
        GetStorageActivityData().RewardClaimDetail.GetOrAdd(Today()).DailyRewardClaim.Set(KeyOf(box), true);
        for (auto& [reward, count] : CommonUtils::RewardStringToData(rules->GetDailyReward(box)))
            CommonUtils::AddReward(reward, count, {ItemChangeReason::ClaimEventReward, ActivityId(), std::to_string(box)}, false, false);
        Report(OpsEventAction::ClaimReward, std::to_string(box), true);
        opened.push_back(box);
    }
}

// ---- The ranking

int EndlessActivityModel::GetMyRankNum() const {
    const RankingModel::Ranking* ranking = RankingModel::Instance().Find(ActivityId());
    if (ranking) return ranking->Me ? ranking->Me->Rank : noRank;
    int cached = GetStorageActivityData().RankDataCache;
    return cached > 0 ? cached : noRank;
}

void EndlessActivityModel::CommitLocalBestScore(std::function<void(bool)> done) {
    const RankingModel::Ranking* ranking = RankingModel::Instance().Find(ActivityId());
    int best = GetHistoryBestScore(), known = std::max(committed, ranking && ranking->Me ? ranking->Me->Score : 0);
    if (best <= known) {
        if (done) done(true);
        return;
    }
    RankingModel::Instance().CommitRankScore(ActivityId(), best, [this, id = ActivityId(), best, done = std::move(done)](bool success) {
        if (success && id == ActivityId()) committed = std::max(committed, best);
        if (done) done(success);
    });
}

// First his best score, for it may have found no connection, and then his place.
void EndlessActivityModel::RequestRankingListReward() {
    if (asksForPrize || playing || !IsActivityInReward() || !APIManager::Instance().HasNetwork()) return;
    asksForPrize = true;
    CommitLocalBestScore([this, id = ActivityId()](bool known) {
        if (id != ActivityId()) return;
        if (!known) return void(asksForPrize = false);
        RankingModel::Instance().RequestActivityRankingListFromServer(id, [this, id](bool success) {
            if (id != ActivityId()) return;
            asksForPrize = false;
            if (success && IsActivityInReward()) GivePrize();
        });
    });
}

void EndlessActivityModel::GivePrize() {
    StorageCookEndlessActivity& record = GetStorageActivityData();
    const RankingModel::Ranking* ranking = RankingModel::Instance().Find(ActivityId());
    record.IsGetFinalReward = true;
    if (!ranking->Me || ranking->Me->Score < 1) return;      // he has not played
    prize = {ranking->Me->Rank, CommonUtils::RewardStringToData(GetActivityConfig()->GetRankReward(ranking->Me->Rank))};
    for (auto& [reward, count] : prize->Rewards)
        CommonUtils::AddReward(reward, count, {ItemChangeReason::ClaimEventReward, ActivityId(), "final"}, false, false);
    StorageManager::Instance().SaveToLocal();
}

void EndlessActivityModel::OnActivityStateUpdate(State) {
    if (state() == State::Reward) RequestRankingListReward();
}

// ---- The old man

std::vector<std::string> EndlessActivityModel::OldManTalk() const {
    const StorageCookEndlessActivity& record = GetStorageActivityData();
    if (record.OldManCount == 0) return {"UI_endless_talk_1stday1", "UI_endless_talk_1stday2"};
    if (GetDayNum(record.LastOldManTimestamp) == GetDayNum()) return {};
    return {"UI_endless_talk_otherday"};
}

void EndlessActivityModel::OldManHasTalked() {
    GetStorageActivityData().LastOldManTimestamp = GameDay::Now();
    GetStorageActivityData().OldManCount += 1;
}

// ---- Its level

int EndlessActivityModel::GetLevelId(int) const {
    const EndlessLevelConfig* row = Config().GetEndlessLevelConfig();
    return row ? row->UnlockStatusLevelId : 0;
}

std::shared_ptr<const CopyConfig> EndlessActivityModel::GetLevelConfig(int levelId, int, const MapConfigSet& tables) const {
    const CopyConfig* borrowed = tables.GetCopyConfig(levelId);
    const EndlessLevelConfig* own = Config().GetEndlessLevelConfig();
    if (!borrowed || !own || !GetActivityConfig()) return {};
    auto level = std::make_shared<CopyConfig>(*borrowed);
    level->OverlappedDefaultPatience = own->OverlappedDefaultPatience;
    level->LevelFailType = own->LevelFailType;
    level->LevelPassType = own->LevelPassType;
    level->LevelPassValue = GetActivityConfig()->DailyReward3Score;
    level->TimeOut = own->Timeout;
    level->PromptLocation = own->PromptLocation;
    level->PatientTime = own->PatientTime;
    level->CustomerGapTime = own->CustomerGapTime;
    level->ShuffleTimeline = own->ShuffleTimeline;
    return level;
}

std::shared_ptr<const TimelineConfig> EndlessActivityModel::GetTimelineConfig(int activityLevelId) const {
    const TimelineConfig* row = Config().GetTimeLineConfigByActivityLevelId(activityLevelId);
    return row ? std::make_shared<const TimelineConfig>(*row) : nullptr;
}

int EndlessActivityModel::GetUpgradeLevel(int upgradeId, int activityLevelId) const {
    const auto* steps = Config().GetUpgradeConfigByActivityLevelId(activityLevelId);
    const int* step = steps ? steps->Find(std::to_string(upgradeId)) : nullptr;
    return step ? *step : 0;
}

std::string EndlessActivityModel::LevelName(int) const { return LocalizationManager::Instance().GetLocalizedString("UI_endless_title"); }

// A guest who has left loses it, as long as another chance can be had; then all that was earned counts.
bool EndlessActivityModel::IsWon(const LevelCollection& level, bool) const {
    return level.LevelResult->TriggeredFailedType == GameFailedTypeEnum::E_None ||
           GameStaticMemberManager::Instance().SecondChanceBoostTime >= GameCommonConst::C_MaxSecondChanceBoostTime;
}

bool EndlessActivityModel::OnGameEnd(LevelCollection& level) {
    Finish(level);
    EndlessWindows::ShowResult();
    return true;
}

bool EndlessActivityModel::OnGameFail(LevelCollection& level) {
    level.LevelResult->SendEvent(false);
    return OnGameEnd(level);
}

// Who leaves before the first guest was served has not played.
bool EndlessActivityModel::OnClickExit(LevelCollection& level) {
    if (!playing) return false;
    if (level.LevelResult->ServeCustomerCount > 0 || level.LevelResult->CurrentScore > 0) return OnGameEnd(level);
    GiveBackUnplayed();
    return false;
}

bool EndlessActivityModel::AskBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack, const std::function<void()>& leave, bool) {
    return EndlessWindows::AskToStay(level, goBack, leave);
}

ActivityGoalBar* EndlessActivityModel::MakeGoalBar(LevelCollection& level, Node& parent) { return EndlessGameUIController::Create(level, parent); }

void EndlessActivityModel::Preload() { Atlases::Instance().Load("EndlessAtlas"); }

bool EndlessActivityModel::OpenHome(bool recommendLevel) { return EndlessMainUIController::Open(recommendLevel); }

void EndlessActivityModel::Report(OpsEventAction action, const std::string& data1, bool isAuto) const {
    ZIRA::Instance().SendEvent(OpsEvent{.eventId = ActivityId(), .eventType = OpsEventType::Endless, .eventAction = action, .isAuto = isAuto, .data1 = data1});
}
