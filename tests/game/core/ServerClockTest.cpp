// Two players do the same, one of them with a wrong clock. In the end their saves must be the same.
#include "game/core/ServerClock.h"

#include "engine/core/Random.h"
#include "game/activity/challenge/collect/CollectionRankActivityModel.h"
#include "game/activity/challenge/weekly_win_streak/WinStreakNewModel.h"
#include "game/activity/piggy_bank/PiggyBankActivityModel.h"
#include "game/ads/AdLogicManager.h"
#include "game/ads/AdLogicModel.h"
#include "game/config/MapTables.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/GameDay.h"
#include "game/economy/EnergyModel.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelEvents.h"
#include "game/level/session/LevelResult.h"
#include "game/meta/bonus/DailyBonusModel.h"
#include "game/meta/bonus/WatchVideoTaskModel.h"
#include "game/meta/dailytask/DailyTaskModel.h"
#include "game/shop/store/Orders.h"
#include "game/ui/EventDispatcher.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/save/SaveChanges.h"

namespace {

constexpr auto video = RewardedVideoPositionEnum::E_RefreshDailyTask;

// This is a fixture used as a plain object, so that one test can play several players in turn.
// That is why TestBody is there though empty, and why PlayThrough calls SetUp itself.
class PlayerWithClockAhead : public SeasonFixture {
public:
    explicit PlayerWithClockAhead(int64_t ahead) : ahead(ahead) {}
    void TestBody() override {}

    // Plays from an ordinary day, over several restarts, until the race has ended. Returns the player's save.
    std::string PlayThrough() {
        SetUp();
        Play(2);                                     // so that the save gets written
        // Rewrites the published season so that the race has the state the story needs, before the
        // first start loads it.
        Publish("activities/collect", {{"\"wait\"", "\"later\""}});
        Publish("activities/piggybank");
        Begin(noon, 1030);
        DailyTaskModel::Instance().RefreshOneDailyTask(1);
        Save().CurrentActivation = 60;
        Save().LastTaskVavorevProgress.Set(1, 1);
        AdLogicModel::Instance().AddRewardedVideoWatchCount(video);
        WatchVideoTaskModel::Instance().ResetTask();
        WatchVideoTaskModel::Instance().DebugFullTask();
        EnergyModel::Instance().SetEnergy(1);
        // Three hours from noon: still running at the start one hour later, over at the one after
        // eleven hours. A clock five hours ahead would end it too soon if it were believed.
        EnergyModel::Instance().SetEnergyUnlimitedTime(3 * GameDay::hour, {});
        CollectionRankActivityModel::Instance().AddScore(50);
        while (!PiggyBankActivityModel::Instance().GetIsFull()) PiggyBankActivityModel::Instance().AddRandomDiamondData(1013);
        PiggyBankActivityModel::Instance().Purchase();
        Play(0.1f);
        Tap("AwaySheet/Panel/List/Content/Choice4");         // a pending purchase, which is paid by the next start
        Win();
        int64_t end = CollectionRankActivityModel::Instance().EndTime();
        // The starts lie at 13:00 and 23:00 of the first day, at 1:00 of the next and an hour
        // after the race. For a clock five hours ahead 23:00 is already tomorrow, and for one five
        // hours behind 1:00 is still yesterday.
        for (int64_t now : {noon + GameDay::hour, noon + 11 * GameDay::hour, noon + 13 * GameDay::hour, end + GameDay::hour}) {
            Begin(now);
            Win();
        }
        return StorageManager::Instance().ToJson();
    }

private:
    // Starts the game, and plays for some seconds before the server answers.
    void Begin(int64_t now, int level = 0) {
        ServerFixture::Restart();
        // Seeded with the true time and not with the player's clock, so both players draw the same
        // random numbers.
        Random::Instance().Seed(static_cast<uint64_t>(now));
        server.SetTime(static_cast<uint64_t>(now));
        // This is the one place where the players differ: the server tells the true time, the
        // device is off by `ahead`.
        Clock::Instance().SetUtc(now + ahead);
        // Later starts pass no level and go on with the progress in the save.
        if (level) Save().MaxLevel = level;
        LoadTexts();
        GameConfigManager::InitConfigs();
        WorldConfigManager::InitConfigs();
        SceneFsm::Instance().ClientInited = true;
        AdLogicModel::Instance().GetRemoteConfig();
        DailyTaskModel::Instance().Init();
        Orders::Instance();
        // The lobby is checked here, again after some seconds, and once more when the race is
        // ready. A feature that settles its day by the device's clock, before the true time is
        // known, would leave a trace in the save.
        CheckLobby();
        Frames(20, 0.2f);
        CheckLobby();
        LoadSeasons();
        // The race takes part only when its bundles are there, so the state is asked for again in
        // each round until they are.
        Await([] {
            ActivityModel::Instance().CheckActivityResState();
            return ActivityModel::Instance().IsActivityResourcesDownloaded(CollectionRankActivityModel::Instance().ActivityId());
        });
        Frames(10, 0.2f);
        CheckLobby();
        Frames(2);
    }
    // What the lobby does for features that have something new each day, or settle what has ended.
    static void CheckLobby() {
        DailyTaskModel::Instance().CheckData();
        DailyBonusModel::Instance().CheckIsHaveCanClaim();
        AdLogicModel::Instance().GetRewardedVideoWatchCount(video);
        WatchVideoTaskModel::Instance().TryResetTask();
        EnergyModel::Instance().EnergyUnlimitedLeftTime();
        CollectionRankActivityModel::Instance().SettleRank();
        WinStreakNewModel::Instance().CheckState();
        WinStreakNewModel::Instance().OpenResult();
        UIManager::Instance().CloseAllWindows();
    }
    // Records a won level without playing it. The result is made by hand, with one burger served,
    // and then passes through the same steps as a real one: the level begins, its result is saved,
    // and the event tells the other features.
    void Win() {
        LevelCollection level;
        level.LevelId = 1015;
        level.CopyConfig = std::make_shared<CopyConfig>();
        level.LevelResult = std::make_shared<LevelResult>(level);
        level.LevelResult->ServeFoodCountMap["burger"] = 1;
        // The level has its number, configuration and result by now, which the activities get to
        // see through it.
        ActivityUtils::OnLevelBegin(level);
        ActivityUtils::SaveResult(level);
        EventDispatcher::Raise(PassCheckPointEvent{1});
        Frames(2);
    }

    // In milliseconds, and negative for a clock that is behind.
    const int64_t ahead;
};

TEST(ServerClockTest, AWrongClockChangesNothing) {
    std::string right = PlayerWithClockAhead(0).PlayThrough();
    // Five hours can move a moment over midnight, 25 hours always do, and 21 days lead far out of
    // the season's time, each in both directions.
    for (int hours : {-21 * 24, -25, -5, 5, 25, 21 * 24}) {
        std::string wrong = PlayerWithClockAhead(hours * GameDay::hour).PlayThrough();
        std::set<std::string> changes;
        auto then = JsonDocument::Parse(right), now = JsonDocument::Parse(wrong);
        // Collects the paths at which the two saves differ. The two allowed ones may differ but
        // need not.
        SaveChanges::Compare(then->Root(), now->Root(), "", changes);
        EXPECT_THAT(changes, testing::IsSubsetOf({"updatedAt", "deviceId"})) << hours << " hours ahead";
    }
}

}  // namespace
