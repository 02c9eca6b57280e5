/*
 * Checks how long MapConfigManager keeps the tables of a restaurant and who gets them.
 * GetMapConfigSet() reads at once and makes the restaurant the current one, GetMapConfigSetAsync()
 * lets the worker read and answers by callback, and TryGetMapConfigSet() just looks at what is
 * loaded. The fixture can hold up the worker, so that a test can leave a restaurant or change
 * tables while a request waits.
 */
#include "game/config/MapConfigManager.h"

#include "engine/data/Worker.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "tests/game/config/ConfigFixture.h"

namespace {

struct MapConfigManagerTest : ConfigFixture {
    MapConfigManager& maps = MapConfigManager::Instance();
    std::string answers;   // "a7 " for each callback: its name, and the set's first level; 0 without a set
    // Holding these keeps the callbacks alive; a request whose subscription is gone is not
    // answered.
    std::vector<Subscription> asked;
    // Atomic because the worker reads it in a loop while the test changes it.
    std::atomic<bool> held = false;

    MapConfigManagerTest() {
        packed["Configs/WorldConfig/world"] = R"({"worlds":[{"WorldId":1}],"world1":[{"MapId":1},{"MapId":2}]})";
        WorldConfigManager::InitConfigs();
        Pack(1, 7);
        Pack(2, 8);
        Pack(3, 9);   // in no world
    }
    // Lets go of the worker even if a test ends early at a failed check, or its loop would never
    // finish.
    ~MapConfigManagerTest() override { held = false; }

    void Pack(int mapId, int level) {
        packed[fmt::format("Configs/Map{}Config/mapconfigs", mapId)] = fmt::format(R"({{"level":[{{"LevelId":{}}}],"timeline":[{{}}]}})", level);
    }
    void Ask(int mapId, const char* who) {
        asked.push_back(maps.GetMapConfigSetAsync(mapId, [this, who](auto set) {
            answers += fmt::format("{}{} ", who, set ? set->CopyConfigs[0].LevelId : 0);
        }));
    }
    // Blocks the worker until `held` is false.
    void Hold() {
        held = true;
        Worker::Instance().Add([this] {
            while (held) std::this_thread::yield();
        });
    }
    // The order matters: the worker is released, its tasks end, and the frames then deliver the
    // callbacks. The answers are cleared for the next step.
    std::string Answers() {
        held = false;
        Worker::Instance().Finish();
        Frames(10);
        return std::exchange(answers, "");
    }
};

TEST_F(MapConfigManagerTest, ASetStaysForTwoSecondsAfterItsRestaurantIsLeft) {
    auto first = maps.GetMapConfigSet(1), second = maps.GetMapConfigSet(2);
    Play(1.5f);
    // Restaurant 1 was left for 1.5 seconds and is entered again, so its time stops and that of 2
    // begins. At the next check 2 has been left for 1.5 seconds and is there, one second later it
    // is gone at 2.5. Looking with TryGetMapConfigSet() doesn't prolong that.
    EXPECT_EQ(maps.GetMapConfigSet(1), first);
    Play(1.5f);
    EXPECT_EQ(maps.TryGetMapConfigSet(1), first);
    EXPECT_EQ(maps.TryGetMapConfigSet(2), second);
    Play(1);
    EXPECT_FALSE(maps.TryGetMapConfigSet(2));
    // Whoever holds a set can go on using it after the manager has dropped it.
    EXPECT_TRUE(second->GetCopyConfig(8));
    EXPECT_EQ(maps.GetMapConfigSet(1), first);
}

TEST_F(MapConfigManagerTest, EveryWaitingCallbackRuns) {
    Ask(1, "a");
    Ask(1, "b");
    EXPECT_EQ(answers, "");
    EXPECT_EQ(Answers(), "a7 b7 ");
    Ask(1, "c");
    EXPECT_EQ(answers, "c7 ");
    answers.clear();

    // A caller that can't wait reads it for all.
    Hold();
    Ask(2, "a");
    maps.GetMapConfigSet(2);
    // The direct read answers the waiting request at once. The same text after the worker is
    // released shows that there is no second answer.
    EXPECT_EQ(answers, "a8 ");
    EXPECT_EQ(Answers(), "a8 ");

    // The restaurant is left before its tables have been read.
    maps.GetMapConfigSet(1);
    // Three seconds in restaurant 1 drop set 2, so the next request really has to wait.
    Play(3);
    Hold();
    Ask(2, "a");
    maps.GetMapConfigSet(1);
    Play(3);
    Ask(2, "b");
    maps.GetMapConfigSet(1);
    Play(3);
    EXPECT_EQ(Answers(), "a8 b8 ");
    EXPECT_FALSE(maps.TryGetMapConfigSet(2));

    // An ended subscription gets no answer.
    Ask(2, "a");
    Ask(2, "b");
    // Ends the subscription of "a", the last but one.
    asked.erase(asked.end() - 2);
    EXPECT_EQ(Answers(), "b8 ");
}

TEST_F(MapConfigManagerTest, NewTablesReplaceTheOldOnes) {
    auto old = maps.GetMapConfigSet(1);
    Hold();
    // Asked for while the tables still said 8. The answer has to come from the new ones, 18, and
    // the set handed out earlier keeps its level 7.
    Ask(2, "a");
    Pack(1, 17);
    Pack(2, 18);
    maps.InitConfigs();
    EXPECT_EQ(maps.GetMapConfigSet(1)->CopyConfigs[0].LevelId, 17);
    EXPECT_EQ(Answers(), "a18 ");
    EXPECT_TRUE(old->GetCopyConfig(7));
}

TEST_F(MapConfigManagerTest, AnIncompleteSetIsNeverReturned) {
    ExpectLog("The tables \"Configs/Map1Config/mapconfigs\" cannot be read: level is missing");
    packed["Configs/Map1Config/mapconfigs"] = R"({"food":[]})";
    Ask(1, "a");
    EXPECT_EQ(Answers(), "a0 ");
    // The failure is not remembered: with a complete text the next call succeeds.
    Pack(1, 7);
    EXPECT_TRUE(maps.GetMapConfigSet(1));

    ExpectLog("The tables \"Configs/Map4Config/mapconfigs\" cannot be read: it is missing or empty");
    Ask(4, "a");
    EXPECT_EQ(Answers(), "a0 ");

    // The direct call refuses a restaurant that belongs to no world, though its tables exist. The
    // asynchronous one delivers them.
    ExpectLog("No world has restaurant 3");
    EXPECT_FALSE(maps.GetMapConfigSet(3));
    Ask(3, "a");
    EXPECT_EQ(Answers(), "a9 ");
}

}  // namespace
