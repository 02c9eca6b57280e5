// What a game of the tournament has cost, when it does not come to its end.
#include "game/activity/challenge/endless/EndlessActivityModel.h"
#include "game/core/EventManager.h"
#include "game/core/SDKEvents.h"
#include "game/economy/DiamondModel.h"
#include "game/level/session/LevelCollection.h"
#include "game/save/StorageChallenges.h"
#include "game/save/StorageManager.h"
#include "tests/game/activity/SeasonFixture.h"

namespace {

struct TournamentPaymentTest : SeasonFixture {
    void SetUp() override {
        SeasonFixture::SetUp();
        Files::MakeFolders(folder + "/seasons/activities");
        Files::Replace(folder + "/seasons/activities/shift.json", R"({"type":"OPS_EVENT_TYPE_ENDLESS","run":86400,"reward":3600,"pause":3600,"config":{
            "activityconfig":[{"FreetimeMax":1,"ResetCD":240,"BuyDiamond":5}], "level":[{"ActivityLevelId":1,"UnlockStatusLevelId":1046,"MapId":"1"}],
            "timeline":[], "activityupgrade":[]}})");
        Load();
        ASSERT_TRUE(Tournament().IsActivityOpened());
        DiamondModel::Instance().SetDiamondNumber(12);
    }
    static EndlessActivityModel& Tournament() { return EndlessActivityModel::Instance(); }
    static int FreeGames() { return Tournament().GetStorageActivityData().FreeGameCount; }
    static void Begin() {
        LevelCollection level;
        Tournament().Play({}, true);                 // there is no such kitchen here, but he has agreed to pay
        ASSERT_TRUE(Tournament().Pay(level));
    }
};

TEST_F(TournamentPaymentTest, ComesBackToTheSaveAndTheTournamentThatHavePaid) {
    Begin();
    EXPECT_EQ(FreeGames(), 0);
    Tournament().GiveBackUnplayed();
    Tournament().GiveBackUnplayed();
    EXPECT_EQ(FreeGames(), 1);

    Begin();
    std::string other = StorageManager::Instance().ToJson();
    Begin();
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 7);
    ASSERT_TRUE(StorageManager::Instance().Replace(other, 1));
    EventManager::Instance().Raise(ProfileReplacedEvent{});
    Tournament().GiveBackUnplayed();
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 12) << "this save has not paid them";

    Tournament().GetStorageActivityData().FreeGameCount = 1;
    Begin();
    std::string last = Tournament().ActivityId();
    SetTime(noon + day + day / 4);
    Load();
    ASSERT_NE(Tournament().ActivityId(), last);
    Tournament().GiveBackUnplayed();
    EXPECT_EQ(FreeGames(), 1) << "the next tournament begins with as many as everybody has";
}

}  // namespace
