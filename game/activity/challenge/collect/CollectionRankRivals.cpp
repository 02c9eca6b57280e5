// The race's ranking: the player, and the rivals that the game makes up.
#include "engine/core/Random.h"
#include "game/activity/challenge/collect/CollectionRankActivityModel.h"
#include "game/core/TextUtils.h"
#include "game/net/APIManager.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"

static constexpr int64_t hour = 60 * 60 * 1000;

static const CollectionRankActivityConfigManager& Sent() { return CollectionRankActivityConfigManager::Instance(); }

// A random number; "3,9" is from 3 to 9. Returns 0 without two ends.
static int Draw(std::string_view range) {
    std::vector<int> ends = CommonUtils::StringToIntList(range);
    return ends.size() < 2 ? 0 : Random::Instance().Between(std::min(ends[0], ends[1]), std::max(ends[0], ends[1]));
}

const RobotConfig* CollectionRankActivityModel::GetRobot(int userId) const {
    const auto& names = Sent().CollectionRankRobotConfigs;
    return userId >= 1 && userId <= std::ssize(names) ? &names[static_cast<size_t>(userId - 1)] : nullptr;
}

// Rivals are drawn once for each season, at most as many as there are names. Those of races long past are deleted then: a hundred in each
// would make the save larger for ever.
void CollectionRankActivityModel::MakeRivals() {
    auto& robots = Record().Robots;
    if (!robots.Empty()) return;
    int64_t longAgo = StartTime() - 30 * 24 * hour;
    for (auto& [season, race] : PlayerSave().ActivityDataNew.ActivityCollectionRank) {
        bool isOld = !race->Robots.Empty() && std::cmp_less(race->Robots.begin()->second->LastAddScoreTimeStamp.Get(), longAgo);
        if (isOld) race->Robots.Clear();
    }
    std::vector<const RobotBehaviorConfig*> habits;
    for (const RobotBehaviorConfig& habit : Sent().CollectionRankRobotBehaviorConfigs)
        for (int i = 0; i < std::min<int64_t>(habit.Number, std::ssize(Sent().CollectionRankRobotConfigs)); ++i) habits.push_back(&habit);
    int names = static_cast<int>(Sent().CollectionRankRobotConfigs.size());
    habits.resize(std::min(habits.size(), Sent().CollectionRankRobotConfigs.size()));
    for (size_t i = 0; int index : Random::Instance().Distinct(static_cast<int>(habits.size()), names)) {
        const RobotBehaviorConfig& habit = *habits[i++];
        auto& robot = robots.GetOrAdd(std::to_string(index + 1));
        robot.UserId = index + 1;
        robot.BehaviorId = habit.Id;
        robot.LastAddScoreTimeStamp = static_cast<uint64_t>(StartTime());
        robot.Score = std::max(Draw(habit.Default), 0);
    }
}

// Each full hour that has passed brings the rivals what their habits say, up to their maximum for a day.
void CollectionRankActivityModel::BuildRankList() {
    MakeRivals();
    int64_t until = std::min(APIManager::Instance().GetServerTime(), EndTime());
    for (auto& [id, robot] : Record().Robots) {
        const auto& habits = Sent().CollectionRankRobotBehaviorConfigs;
        auto habit = std::ranges::find(habits, robot->BehaviorId.Get(), &RobotBehaviorConfig::Id);
        if (habit == habits.end()) continue;
        int64_t last = std::max(static_cast<int64_t>(robot->LastAddScoreTimeStamp.Get()), StartTime());
        int today = robot->AddScoreOneDay, score = robot->Score;
        for (int64_t next = (last / hour + 1) * hour; next < until; next += hour) {
            size_t ofDay = static_cast<size_t>(next / hour % 24);
            if (ofDay == 0) today = 0;
            int more = std::clamp(Draw(habit->Time[ofDay]), 0, std::max(habit->Max - today, 0));
            today += more;
            score += more;
            last = next;
        }
        robot->LastAddScoreTimeStamp = static_cast<uint64_t>(last);
        robot->AddScoreOneDay = today;
        robot->Score = score;
    }
}

std::vector<CollectionRankActivityModel::RankData> CollectionRankActivityModel::GetRankList() {
    BuildRankList();
    std::vector<RankData> ranks{{0, GetScore()}};
    for (auto& [id, robot] : Record().Robots) ranks.push_back({robot->UserId, robot->Score});
    std::ranges::stable_sort(ranks, std::greater(), &RankData::Score);
    return ranks;
}

int CollectionRankActivityModel::GetMyRank() {
    std::vector<RankData> ranks = GetRankList();
    return static_cast<int>(std::ranges::find(ranks, 0, &RankData::UserId) - ranks.begin()) + 1;
}

RewardList CollectionRankActivityModel::GetRankReward(int rank) const {
    if (!Rules() || rank < 1 || rank > 10) return {};
    const std::string* rewards[] = {&Rules()->RankReward1, &Rules()->RankReward2, &Rules()->RankReward3, &Rules()->RankReward11};
    return CommonUtils::RewardStringToData(*rewards[std::min(rank, 4) - 1]);
}

// Players without a single smile haven't taken part.
std::optional<CollectionRankActivityModel::Prize> CollectionRankActivityModel::SettleRank() {
    if (!IsActivityInReward() || GetScore() < 1 || Record().ClaimRankReward || Record().ShowedEndTip) return {};
    const int rank = GetMyRank();
    Prize prize{rank, GetRankReward(rank)};
    Record().ShowedEndTip = true;
    Record().ClaimRankReward = !prize.rewards.Empty();
    CommonUtils::AddRewards(prize.rewards, {ItemChangeReason::ClaimEventReward, ActivityId()});
    return prize;
}
