// The tables of the season files, and their levels: everything that they name must exist, and players must be able to win them.
#include "game/activity/battle_pass/BattlePassTables.h"
#include "game/activity/bells/XmasBellActivityModel.h"
#include "game/activity/daily_pack/ThanksGivingPackActivityModel.h"
#include "game/activity/discount/BlackFridayActivityModel.h"
#include "game/activity/fund/ThanksGivingFundActivityModel.h"
#include "game/activity/piggy_bank/PiggyBankTables.h"
#include "game/config/activity/CollectionRankActivityConfigManager.h"
#include "game/config/activity/EndlessActivityConfigManager.h"
#include "game/config/activity/HalloweenCandyActivityConfigManager.h"
#include "game/config/activity/HolidayTables.h"
#include "game/config/activity/NoDieChallengeConfigManager.h"
#include "game/config/activity/ServerTables.h"
#include "game/config/activity/WinStreakConfigManager.h"
#include "game/economy/RewardUtils.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/kitchen/FoodHelper.h"
#include "game/save/StorageMaps.h"
#include "tests/game/level/LevelFixture.h"
#include "tests/game/level/Skill.h"

namespace {

JsonDocument Config(const std::string& season) {
    auto file = JsonDocument::Parse(Files::Read("server/seasons/activities/" + season + ".json").value_or(""));
    return JsonDocument::Parse(file ? (*file)["config"].Write() : "{}").value();
}

// ---- The challenges' tables match those of the game

template <class T>
T Read(const std::string& season) {
    JsonDocument config = Config(season);
    TableReader file(config.Root());
    T tables;
    tables.Read(file);
    EXPECT_EQ(file.Problem(), "") << season;
    EXPECT_EQ(file.Ignored(), "") << season;
    return tables;
}

struct ChallengeTablesTest : LevelFixture {
    // Without the game's tables everything would fail, and bury the line that says why.
    void SetUp() override { ASSERT_FALSE(GameConfigManager::Instance().MapConfigs.empty()) << "the game's tables cannot be read"; }

    void ExpectRewards(const std::string& text) const {
        EXPECT_EQ(CommonUtils::RewardStringToData(text).Size(), static_cast<size_t>(std::ranges::count(text, '#') + 1)) << text;
    }
    // Guests may order only what the kitchen of the borrowed level has, and each of its upgrades needs a step.
    void ExpectLevel(const ChallengeLevels& tables, int number, int borrowed, const std::string& restaurant) const {
        SCOPED_TRACE(number);
        EXPECT_EQ(std::to_string(borrowed / 1000), restaurant);
        auto map = MapConfigManager::Instance().GetMapConfigSet(borrowed / 1000);
        ASSERT_TRUE(map && map->GetCopyConfig(borrowed));
        EXPECT_THAT(map->GetCopyConfig(borrowed)->PatientTime, testing::IsEmpty()) << "it would replace the patience in the event's table";
        const TimelineConfig* guests = tables.GetTimeLineConfigByActivityLevelId(number);
        const auto* steps = tables.GetUpgradeConfigByActivityLevelId(number);
        ASSERT_TRUE(guests && guests->LevelId == number && steps && *steps->Find("activityLevelId") == number);
        for (const TimelineCustomerInfo& guest : guests->Infos) {
            EXPECT_TRUE(std::ranges::any_of(GameConfigManager::Instance().CustomerTypeConfigs,
                                            [&](auto& kind) { return static_cast<int>(kind.CustomerId) == guest.CustomerType; }));
            EXPECT_TRUE(!guest.Foods.empty() && guest.Foods.size() <= 3);
            for (int id : guest.Foods) {
                const FoodConfig* food = map->GetFoodConfigByFoodId(id);
                EXPECT_TRUE(food && FoodHelper::CheckIsOrderFood(*food) && food->UnlockLevel <= borrowed) << "food " << id;
            }
        }
        std::set<std::string> upgrades{"activityLevelId"};
        for (const UpgradeConfig& upgrade : map->UpgradeConfigs) upgrades.insert(std::to_string(upgrade.Id));
        for (auto& [id, step] : *steps) {
            auto is = [&id, &step](const UpgradeConfig& upgrade) { return std::to_string(upgrade.Id) == id && upgrade.Level == step; };
            EXPECT_TRUE(id == "activityLevelId" || std::ranges::any_of(map->UpgradeConfigs, is)) << "upgrade " << id << " has no step " << step;
            upgrades.erase(id);
        }
        EXPECT_THAT(upgrades, testing::IsEmpty());
    }
};

struct BellLevels : ChallengeLevels {
    std::vector<ActivityLevelConfig> levels;
    void Read(TableReader& file) {
        file.Table("level", levels);
        ReadLevels(file);
    }
};

TEST_F(ChallengeTablesTest, TheTablesNameOnlyWhatExists) {
    Assets::Instance().SetSource(FindAlsoOnServer);
    auto ladder = Read<NoDieChallengeTables>("ladder");
    const NoDieChallengeConfig& rules = ladder.ChallengeActivityConfigs.at(0);
    ASSERT_EQ(std::ssize(ladder.ChallengeLevelConfigs), rules.LevelAmount);
    EXPECT_EQ(std::ssize(ladder.NoDieChallengeMilestones), rules.LevelAmount / rules.CheckPointStep);
    for (int number = 1; const NoDieChallengeLevelConfig& row : ladder.ChallengeLevelConfigs) {
        EXPECT_EQ(row.ActivityLevelId, number);
        ExpectLevel(ladder, number++, row.UnlockStatusLevelId, row.MapId);
    }
    for (const NoDieChallengeMilestoneConfig& landing : ladder.NoDieChallengeMilestones) ExpectRewards(landing.MilestoneReward);

    auto noodle = Read<EndlessTables>("endless");
    const EndlessActivityConfig& shift = noodle.EndlessActivityConfigs.at(0);
    const EndlessLevelConfig& kitchen = noodle.EndlessLevelConfigs.at(0);
    ExpectLevel(noodle, 1, kitchen.UnlockStatusLevelId, kitchen.MapId);
    EXPECT_EQ(MapConfigManager::Instance()
                  .GetMapConfigSet(std::stoi(kitchen.MapId))
                  ->GetCopyConfig(kitchen.UnlockStatusLevelId)
                  ->LoopFlag,
              1)
        << "otherwise it would run out of guests";
    for (int box = 1; box <= 3; ++box) {
        ExpectRewards(shift.GetDailyReward(box));
        EXPECT_GT(shift.GetDailyRewardScore(box), shift.GetDailyRewardScore(box - 1));
    }
    for (int rank : {1, 2, 3, 10, 100}) ExpectRewards(shift.GetRankReward(rank));

    auto bells = Read<BellLevels>("bells");
    for (int number = 1; const ActivityLevelConfig& row : bells.levels) {
        EXPECT_EQ(row.ActivityLevelId, number);
        ExpectLevel(bells, number++, row.UnlockStatusLevelId, row.MapId);
    }

    auto collect = Read<CollectionRankTables>("collect");
    const CollectionRankActivityConfig& race = collect.CollectionRankActivityConfigs.at(0);
    for (const std::string& reward : {race.RankReward1, race.RankReward2, race.RankReward3, race.RankReward11}) ExpectRewards(reward);
    EXPECT_EQ(std::ranges::count(race.QuestNum, '#'), std::ranges::count(race.QuestBox, '#'));
    EXPECT_EQ(std::ranges::count(race.QuestNum, '#'), std::ranges::count(race.QuestReward, ';'));
    int robots = 0;
    for (int place = 1; const RobotBehaviorConfig& habit : collect.CollectionRankRobotBehaviorConfigs) {
        EXPECT_EQ(habit.Id, place++);
        robots += habit.Number;
    }
    EXPECT_LE(robots, std::ssize(collect.CollectionRankRobotConfigs)) << "there are more robots than names";
}

// The game ignores what has no effect in a server's tables, so only this test tells the author of a season.
TEST_F(ChallengeTablesTest, EachSeasonUsesAllItsValues) {
    const std::string content = fmt::format("{}/server/android/{}/", Files::ContentFolder(), AssetConfigController::Instance().RootVersion);
    for (const FileEntry& file : Files::List("server/seasons/activities")) {
        std::string season = file.name.substr(0, file.name.find('.'));
        auto whole = JsonDocument::Parse(Files::Read("server/seasons/activities/" + file.name).value_or(""));
        for (Json bundle : whole ? (*whole)["bundles"] : Json())
            EXPECT_TRUE(Files::Exists(fmt::format("{}{}.ab", content, bundle.Text()))) << season << ": there is no bundle " << bundle.Text();
        if (!Config(season)["cardconfig"]) continue;
        auto tables = Read<WithTexts<HolidayTables>>(season);
        std::set<int> cards;
        for (const ActivityCardConfig& card : tables.Cards)
            EXPECT_TRUE(cards.insert(card.CardID).second) << season << " has card " << card.CardID << " twice";
        for (const ActivityStage& stage : tables.Stages)
            for (int id : stage.RewardType) {
                const RewardsConfig* reward = GameConfigManager::Instance().GetReward(id);
                EXPECT_TRUE(reward && reward->Type != RewardType{}) << season << ": there is no reward " << id;
            }
    }
    Read<WithTexts<HalloweenCandyTables>>("halloween");
    for (const char* season : {"winstreak", "winstreak_cook", "winstreak_treat"}) Read<WinStreakTables>(season);
    Read<BattlePassTables>("battlepass");
    Read<PiggyBankTables>("piggybank");
    Read<BlackFridayTables>("discount");
    Read<ThanksGivingPackTables>("packs");
    Read<ThanksGivingFundTables>("fund");
}

// ---- How often players win the levels. The hardest ones are always tried, the others only with TRIES:
//
//     PLAYER=average TRIES=100 build/release/tests --gtest_filter='*ChallengeLevelsTest*' --gtest_brief=1

constexpr auto ladder = EActivityType::OPS_EVENT_TYPE_NO_DIE_CHALLENGE, bells = EActivityType::OPS_EVENT_TYPE_XMAS_BELL;
using LevelOfEvent = std::pair<EActivityType, int>;

std::vector<LevelOfEvent> LevelsToPlay() {
    if (!std::getenv("TRIES")) return {{ladder, 5}, {ladder, 10}, {ladder, 15}, {ladder, 20}, {bells, 4}, {bells, 7}, {bells, 10}};
    std::vector<LevelOfEvent> all;
    for (auto [event, count] : {LevelOfEvent(ladder, 20), {bells, 10}})
        for (int number = 1; number <= count; ++number) all.emplace_back(event, number);
    return all;
}

struct ChallengeLevelsTest : LevelFixture, testing::WithParamInterface<LevelOfEvent> {
    // The event prepares the level, which is then played as an ordinary one, because the event's own windows would lead elsewhere.
    void Begin(EActivityType event, int number) {
        ClientMgr::Instance().GetStorageCookUpgradeData(level->MapId).FailLevelId = 0;
        level->ActivityType = event;
        level->ActivityLevelId = number;
        level->Switch(ActivityUtils::LevelsOf(event).GetLevelId(number));
        level->ActivityType = {};
        GameEventDispatcher::Dispatch(GameResetEvent{});
        StartLevel();
    }
};

TEST_P(ChallengeLevelsTest, CanBeWon) {
    ASSERT_TRUE(NoDieChallengeConfigManager::Instance().InitConfigs(Config("ladder").Root().Write()));
    ASSERT_TRUE(XmasBellActivityModel::Instance().InitFromServerData(
        {.ActivityId = "1", .ActivityType = bells, .Config = Config("bells").Root().Write()}));
    auto [event, number] = GetParam();
    int tries = std::stoi(Setting("TRIES", "1")), won = 0;
    EnterRestaurant(ActivityUtils::LevelsOf(event).GetLevelId(number));
    std::map<int, int> lost;                         // by the limit that was broken; 0 = the goal was not reached
    float all = 0;
    for (int seed = 1; seed <= tries; ++seed) {
        Random::Instance().Seed(static_cast<uint64_t>(seed));
        Begin(event, number);
        RobotController player(*level);
        ApplySkill(player);
        auto result = PlayLevel(player);
        won += result->IsSuccess;
        if (!result->IsSuccess) ++lost[static_cast<int>(result->TriggeredFailedType)];
        all += Scene().SceneTotalElapseTime;
        LeaveLevel();
    }
    if (tries > 1) {
        fmt::print("{} {:2} {}: won {:3.0f} %, {:3.0f} s", event == bells ? "bells" : "ladder", number, Setting("PLAYER", "robot"), 100.0f * static_cast<float>(won) / static_cast<float>(tries), all / static_cast<float>(tries));
        static constexpr const char* limits[] = {"goal", "binned", "burnt", "left", "angry", "delighted"};
        for (auto [limit, times] : lost) fmt::print(", {} {}", limits[std::min(limit, 5)], times);
        fmt::print("\n");
    }
    EXPECT_GT(won, 0);
}
INSTANTIATE_TEST_SUITE_P(Challenges, ChallengeLevelsTest, testing::ValuesIn(LevelsToPlay()));

}  // namespace
