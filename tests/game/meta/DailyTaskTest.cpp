#include "game/meta/dailytask/DailyTaskModel.h"

#include "engine/ui/Label.h"
#include "game/config/BonusTables.h"
#include "game/core/GameDay.h"
#include "game/economy/CurrencyEvents.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/level/session/LevelEvents.h"
#include "game/meta/dailytask/DailyTaskKinds.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/NewUpgradeShopModel.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/meta/MetaFixture.h"

#include <set>

namespace {

struct DailyTaskTest : MetaFixture {
    DailyTaskTest() { tasks.Init(); }
    void Finish(int slot) { PlayerSave().LastTaskVavorevProgress.Set(static_cast<size_t>(slot), tasks.GetTask(slot)->Count); }
    std::string Ids() const { return fmt::format("{} {} {}", tasks.GetTask(0)->Id, tasks.GetTask(1)->Id, tasks.GetTask(2)->Id); }
    DailyTaskModel& tasks = DailyTaskModel::Instance();
};

TEST_F(DailyTaskTest, EachDayBringsThreeDifferentTasks) {
    PlayerSave().FinishedGuideTaskIds.AddRange({101, 102});
    for (int round = 0; round < 30; ++round) {
        tasks.CheckData();
        std::set<int> kinds;
        for (int slot = 0; slot < 3; ++slot) kinds.insert(tasks.GetTask(slot)->Category);
        EXPECT_EQ(kinds.size(), 3u);
        std::string today = Ids();
        tasks.CheckData();
        EXPECT_EQ(Ids(), today);
        int before = tasks.GetTask(1)->Id;
        tasks.RefreshOneDailyTask(1);
        EXPECT_NE(tasks.GetTask(1)->Id, before);
        PlayerSave().LastTaskVavorevProgress.Set(0, 7);
        Pass(day);
        tasks.CheckData();
        EXPECT_EQ(tasks.GetProgress(0), 0) << "a new day";
    }
}

TEST_F(DailyTaskTest, AtMidnightTheCountdownRestartsInTheOpenWindow) {
    UIManager::Instance().OpenWindow("Common/DailyTask", UIWindowType::Normal);
    Pass(tasks.GetRefreshTime());
    Play(1.5f);
    Pass(2000);
    Play(1.5f);
    EXPECT_THAT(At("DailyTask").FindBelow("DayTimer")->Get<Label>()->Text(), testing::HasSubstr("23:59:"));
}

TEST_F(DailyTaskTest, ADayBeginsAtMidnightLocalTime) {
    for (int ahead : {-5, 0, 9}) {                   // the player's time zone, in hours from UTC
        Pass(day);
        Clock::Instance().SetUtc(Clock::Instance().UtcNow(), ahead * 3600);
        PlayerSave().LastTaskRefreshTime = 0;
        tasks.CheckData();
        EXPECT_EQ((GameDay::Now() + tasks.GetRefreshTime() + ahead * hour) % day, 0) << ahead;
    }
}

TEST_F(DailyTaskTest, AFinishedTaskPaysOnceAndItsPointsOpenTheChests) {
    tasks.CheckData();
    EXPECT_EQ(tasks.GetTask(0)->Id, 101) << "tasks that teach something come first";
    EventDispatcher::Raise(PassCheckPointEvent{1});
    Frames(2);
    EXPECT_EQ(tasks.GetProgress(0), 1);
    int diamonds = DiamondModel::Instance().DiamondNumber();
    EXPECT_FALSE(tasks.ClaimDailyTaskReward(0, 102)) << "the row shows another task";
    EXPECT_TRUE(tasks.ClaimDailyTaskReward(0, 101));
    EXPECT_FALSE(tasks.ClaimDailyTaskReward(0, 101));
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), diamonds + 5);
    EXPECT_FALSE(tasks.ClaimActivationReward(1));
    PlayerSave().CurrentActivation = 60;
    EXPECT_TRUE(tasks.ClaimActivationReward(1));
    EXPECT_FALSE(tasks.ClaimActivationReward(1));
    Pass(7 * day);
    tasks.CheckData();
    EXPECT_EQ(tasks.GetActivation(), 0) << "a new week";
}

TEST_F(DailyTaskTest, EachKindOfTaskCountsItsOwnEvents) {
    struct {
        const char* type;
        int counted;
    } kinds[] = {{"like", 9},      {"serve", 8},   {"3star", 1}, {"pass", 1},  {"dish", 5},
                 {"combocoin", 4}, {"tipcoin", 3}, {"smile", 2}, {"coin", 50}, {"", 0}};
    for (auto& kind : kinds) {
        int counted = 0;
        Subscription counting = CountForTask(kind.type, [&counted](int more) { counted += more; });
        EventDispatcher::Raise(LikeReceivedEvent{9});
        EventDispatcher::Raise(ServeCustomerEvent{8});
        EventDispatcher::Raise(PassCheckPointEvent{3});
        EventDispatcher::Raise(DishSentEvent{{{"food_ramen", 2}, {"food_soda", 3}}});
        EventDispatcher::Raise(AddComboCoinEvent{4});
        EventDispatcher::Raise(AddTipCoinEvent{3});
        EventDispatcher::Raise(LevelResultEvent{.SmileCount = 2});
        EventDispatcher::Raise(CoinChangedEvent{1, 100, 50});
        EventDispatcher::Raise(CoinChangedEvent{1, 100, 70, true, false});
        Frames(2);
        EXPECT_EQ(counted, kind.counted) << kind.type;
    }
}

// A player who has bought all upgrades could never complete such a task, and nobody one of an unknown type.
TEST_F(DailyTaskTest, OnlyTasksThatCanBeCompletedAreOffered) {
    EXPECT_FALSE(CanBeDone("sevre"));
    auto asked = [] { return fmt::format("{} {}", CanBeDone("upgradefoodcoin"), CanBeDone("upgradecookercoin")); };
    EXPECT_EQ(asked(), "true true");
    for (auto& item : NewUpgradeManager::Instance().GetModel(0).ShopItemList)
        ClientMgr::Instance().GetStorageCookUpgradeData(item->Mapid).UpgradeLevels.Set(std::to_string(item->ID), item->MaxLevel);
    EXPECT_EQ(asked(), "false false");
}

TEST_F(DailyTaskTest, TheWindowOpensByItselfUntilAllRewardsAreClaimed) {
    auto comes = [] {
        CheckSteps::Run(CheckPlace::CheckDailyTask);
        bool open = UIManager::Instance().GetUIWindow("Common/DailyTask");
        UIManager::Instance().CloseWindow("Common/DailyTask");
        return open;
    };
    tasks.CheckData();
    EXPECT_FALSE(comes());
    Finish(0);
    EXPECT_TRUE(comes());
    EXPECT_TRUE(comes()) << "the reward is still there";
    EXPECT_TRUE(tasks.ClaimDailyTaskReward(0, tasks.GetTask(0)->Id));
    EXPECT_FALSE(comes());
}

TEST_F(DailyTaskTest, TheWindowPaysForFinishedTasks) {
    tasks.CheckData();
    Finish(1);
    PlayerSave().CurrentActivation = 70;
    UIManager::Instance().OpenWindow("Common/DailyTask", UIWindowType::Normal);
    Play(1);
    Pictures("dailytask");
    Tap("DailyTask/__Panel/InformationButton");
    Play(1);
    Pictures("dailytask-help");
    TapAt({600, 400});
    Play(0.5f);
    Tap("DailyTask/__Panel/Tasks/Task2/Button");
    EXPECT_EQ(tasks.GetDailyTaskState(1), DailyTaskState::ENDED);
    Play(2);
    Tap("DailyTask/__Panel/Tasks/Task3/RefreshButton");
    Play(1);
    Tap("Notice/__Panel/CancelButton");              // only one question may have opened: a second one would hide the chest
    Play(1);
    Tap("DailyTask/__Panel/PointsBar/Stage1");
    EXPECT_EQ(PlayerSave().ClaimedActivationStage.Size(), 1u);
}

}  // namespace
