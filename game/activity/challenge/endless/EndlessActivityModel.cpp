#include "game/activity/challenge/endless/EndlessActivityModel.h"

#include "engine/draw/Sprite.h"
#include "game/activity/challenge/endless/EndlessActivityEnergyModel.h"
#include "game/activity/challenge/endless/EndlessGameUIController.h"
#include "game/activity/challenge/endless/EndlessMainUIController.h"
#include "game/activity/challenge/endless/EndlessWindows.h"
#include "game/activity/challenge/endless/RankingModel.h"
#include "game/config/Text.h"
#include "game/config/activity/EndlessActivityConfigManager.h"
#include "game/core/EventManager.h"
#include "game/core/GameDay.h"
#include "game/core/TextUtils.h"
#include "game/economy/DiamondModel.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/events/BorrowedLevels.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/session/GameCommonConst.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/net/APIManager.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageActivity.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/OpsEvent.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/CareerUtils.h"

ACTIVITY(EndlessActivityModel, EActivityType::OPS_EVENT_TYPE_ENDLESS)
LEVEL_ACTIVITY(EndlessActivityModel)

static EndlessActivityConfigManager& Config() { return EndlessActivityConfigManager::Instance(); }

// Another save or player has another ranking. The player's rank is saved for the next run, which may begin without a connection.
void EndlessActivityModel::Created() {
    Keep(EventManager::Instance().Listen<ProfileReplacedEvent>([this](const ProfileReplacedEvent&) {
        RankingModel::Instance().Forget();
        OnNewSeason();
        prize = {};
    }));
    Keep(EventManager::Instance().Listen<PlayerChangedEvent>([this](const PlayerChangedEvent&) {
        RankingModel::Instance().Forget();
        ForgetAnswers();
    }));
    Keep(EventDispatcher::Listen([this](const RankingChangedEvent&) {
        if (RankingModel::Instance().Find(ActivityId())) GetStorageActivityData().RankDataCache = GetMyRankNum();
    }));
}

bool EndlessActivityModel::TakeConfig(const std::string& json) { return Config().InitConfigs(json); }

bool EndlessActivityModel::CheckCondition() const {
    const EndlessActivityConfig* rules = GetActivityConfig();
    return rules && Config().GetEndlessLevelConfig() && CommonUtils::IsOpenAfter(rules->PlayerMinLevel);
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
    ForgetAnswers();
    last = {};
    opened = {};
}

void EndlessActivityModel::ForgetAnswers() {
    ++generation;
    asksForPrize = false;
    committedScore = 0;
}

// ---- A game

bool EndlessActivityModel::Play(std::vector<BoostTypeEnum> boosts, bool diamonds) {
    withDiamonds = diamonds;
    return ActivityUtils::PlayLevel(ActivityType(), 1, std::move(boosts));
}

// Called when the kitchen is ready, so nobody pays for a game that didn't load.
bool EndlessActivityModel::Pay(LevelCollection&) {
    bool agreed = std::exchange(withDiamonds, false);
    if (!IsActivityOpened()) return false;
    int price = agreed ? GetActivityConfig()->BuyDiamond : 0;
    if (agreed ? !DiamondModel::Instance().CostDiamond(price, {ItemChangeReason::BuyEventAttempt, "", ActivityId()})
               : !EndlessActivityEnergyModel::Instance().CostEnergy(1))
        return false;
    GetStorageActivityData().IsPlaying = true;
    GetStorageActivityData().PaidDiamonds = price;
    StorageManager::Instance().SaveToLocal();
    return true;
}

// Gems are always given back, a free game only in its own tournament.
void EndlessActivityModel::GiveBackUnplayed() {
    for (auto& [key, record] : PlayerSave().ActivityDataNew.ActivityEndless) {
        bool isFree = record->PaidDiamonds < 1;
        if (!record->IsPlaying || (isFree && !GetActivityConfig())) continue;
        record->IsPlaying = false;
        if (!isFree) DiamondModel::Instance().AddDiamond(record->PaidDiamonds, {ItemChangeReason::BuyEventAttempt, "", ActivityId()});
        else if (key == StorageKey()) EndlessActivityEnergyModel::Instance().AddEnergy(1);
        StorageManager::Instance().SaveToLocal();
    }
}

void EndlessActivityModel::Finish(const LevelCollection& level) {
    if (!GetStorageActivityData().IsPlaying) return;
    GetStorageActivityData().IsPlaying = false;
    const LevelResult& result = *level.LevelResult;
    int score = result.CurrentScore;
    const EndlessActivityConfig& rules = *GetActivityConfig();
    float part = std::sqrt(std::max(rules.FloatA * static_cast<float>(score) + rules.FloatB, 0.0f));
    last = {.Score = score,
            .ComboCoin = result.ComboCoin,
            .RankPercent = static_cast<int>(std::min(part * 100, 99.0f)),
            .IsNewRecord = score > GetHistoryBestScore(),
            .Doubled = result.UseDoubleCoinBoost};
    if (GetMyRankNum() == noRank) GetStorageActivityData().IsGetFinalReward = false;   // a clock that was ahead had ended it without a prize
    SaveBestScore(score);
    OpenDailyBoxes();
    if (last.IsNewRecord) CommitLocalBestScore({});
    StorageManager::Instance().SaveToLocal();
}

// ---- Scores

std::string EndlessActivityModel::Today() const { return std::to_string(GetDayNum(std::min(GameDay::Now(), EndTime() - 1))); }

int EndlessActivityModel::GetOneDayMaxScore() const { return GetStorageActivityData().MaxScoreDetail.Get(Today()); }

void EndlessActivityModel::SaveBestScore(int score) {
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
        const RewardList rewards = CommonUtils::RewardStringToData(rules->GetDailyReward(box));
        CommonUtils::AddRewards(rewards, {ItemChangeReason::ClaimEventReward, ActivityId(), std::to_string(box)});
        opened.emplace_back(box, rewards);
    }
}

std::vector<int> EndlessActivityModel::TakeOpenedBoxes() {
    std::vector<int> boxes;
    for (auto& [box, rewards] : std::exchange(opened, {})) boxes.push_back(box);
    return boxes;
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
    int best = GetHistoryBestScore();
    int known = std::max(committedScore, ranking && ranking->Me ? ranking->Me->Score : 0);
    if (best <= known) {
        if (done) done(true);
        return;
    }
    RankingModel::Instance().CommitRankScore(ActivityId(), best, [this, asked = generation, best, done = std::move(done)](bool success) {
        if (success && asked == generation) committedScore = std::max(committedScore, best);
        if (done) done(success);
    });
}

// First sends the best score, which may not have reached the server before, and then asks for the rank.
void EndlessActivityModel::RequestRankingListReward() {
    if (asksForPrize || !IsActivityInReward() || GetStorageActivityData().IsPlaying || !APIManager::Instance().HasNetwork()) return;
    asksForPrize = true;
    CommitLocalBestScore([this, asked = generation](bool known) {
        if (asked != generation) return;
        if (!known) {
            asksForPrize = false;
            return;
        }
        RankingModel::Instance().RequestActivityRankingListFromServer(ActivityId(), [this, asked](bool success) {
            if (asked != generation) return;
            asksForPrize = false;
            if (success && IsActivityInReward()) GivePrize();
        });
    });
}

void EndlessActivityModel::GivePrize() {
    const RankingModel::Ranking* ranking = RankingModel::Instance().Find(ActivityId());
    bool ranked = ranking->Me && ranking->Me->Score > 0;
    if (!ranked && GetHistoryBestScore() > 0) return;        // the answer lacks the player: asks again later
    GetStorageActivityData().IsGetFinalReward = true;
    if (!ranked) return;                                     // the player has no score
    prize = Prize{ranking->Me->Rank, CommonUtils::RewardStringToData(GetActivityConfig()->GetRankReward(ranking->Me->Rank))};
    CommonUtils::AddRewards(prize->Rewards, {ItemChangeReason::ClaimEventReward, ActivityId(), "final"});
    StorageManager::Instance().SaveToLocal();
    EndlessWindows::ShowPrizeInLobby();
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

std::shared_ptr<const CopyConfig> EndlessActivityModel::GetLevelConfig(int, int, const MapConfigSet& tables) const {
    const EndlessLevelConfig* own = Config().GetEndlessLevelConfig();
    auto lent = own && GetActivityConfig() ? BorrowLevel(*own, tables) : nullptr;
    if (!lent) return {};
    auto level = std::make_shared<CopyConfig>(*lent);
    level->LevelPassValue = GetActivityConfig()->DailyReward3Score;
    level->PromptLocation = own->PromptLocation;
    level->PatientTime = own->PatientTime;
    level->CustomerGapTime = own->CustomerGapTime;
    return level;
}

std::shared_ptr<const TimelineConfig> EndlessActivityModel::GetTimelineConfig(int activityLevelId) const {
    return GuestsOf(Config(), activityLevelId);
}
int EndlessActivityModel::GetUpgradeLevel(int upgradeId, int activityLevelId) const { return Config().GetUpgradeLevel(upgradeId, activityLevelId); }

std::string EndlessActivityModel::LevelName(int) const { return Text("UI_endless_title"); }

// The game is lost if a guest has left, as long as another chance can be had. After the last one it counts as won.
bool EndlessActivityModel::IsWon(const LevelCollection& level, bool) const {
    return level.LevelResult->TriggeredFailedType == GameFailedTypeEnum::E_None ||
           GameStaticMemberManager::Instance().SecondChanceBoostTime >= GameCommonConst::C_MaxSecondChanceBoostTime;
}

// Everything that was earned counts, also what still lies on the tables.
void EndlessActivityModel::OnGameLost(LevelCollection& level, bool left) {
    if (left) level.DeskCtr->CollectAllGold();
    Finish(level);
}

bool EndlessActivityModel::OnGameEnd(LevelCollection& level) {
    EndlessWindows::ShowResult(level);
    return true;
}

bool EndlessActivityModel::OnGameFail(LevelCollection& level) {
    level.LevelResult->SendEvent(false);
    return OnGameEnd(level);
}

bool EndlessActivityModel::OnClickExit(LevelCollection& level) { return OnGameEnd(level); }

// If the level has failed, the player has just been asked whether to take another chance.
bool EndlessActivityModel::AskBeforeLeaving(LevelCollection& level, const std::function<void()>& goBack,
                                            const std::function<void()>& leave, bool failed) {
    return !failed && EndlessWindows::AskToStay(level, goBack, leave);
}

ActivityGoalBar* EndlessActivityModel::MakeGoalBar(LevelCollection& level, Node& parent) { return EndlessGameUIController::Create(level, parent); }

void EndlessActivityModel::Preload() { Atlases::Instance().Load("EndlessAtlas"); }

bool EndlessActivityModel::OpenHome(bool recommendLevel) { return EndlessMainUIController::Open(recommendLevel); }

void EndlessActivityModel::Report(OpsEventAction action, const std::string& data1, bool isAuto) const {
    ZIRA::Instance().SendEvent(OpsEvent{
        .eventId = ActivityId(), .eventType = OpsEventType::Endless, .eventAction = action, .isAuto = isAuto, .data1 = data1});
}
