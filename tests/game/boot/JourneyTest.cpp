// The whole game in one run.
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/KeyModel.h"
#include "game/net/VersionManager.h"
#include "tests/game/boot/PlayerFixture.h"

class JourneyTest : public PlayerFixture {
protected:
    // As often as it takes; while he has no energy he waits.
    void Win(int levelId) {
        for (int tries = 1; ClientMgr::Instance().GetCurMapPassLevelCount(levelId / 1000) < levelId; ++tries) {
            ASSERT_LE(tries, 12) << "level " << levelId;
            if (EnergyModel::Instance().EnergyNumber() < 2) Clock::Instance().SetUtc(Clock::Instance().UtcNow() + 3'600'000);
            GoOnUntil([] { return Level(); });
            ASSERT_EQ(Level()->LevelId, levelId);
            Cook();
        }
    }
};

TEST_F(JourneyTest, FromTheFirstStartToTheSecondRestaurant) {
    GameMain::Start();
    Win(1001);
    GoOnUntil([] { return Level(); });
    int diamonds = DiamondModel::Instance().DiamondNumber();
    Cook(false);                                     // nobody is served: he buys another chance
    GoOnUntil([] { return Level(); });
    EXPECT_LT(DiamondModel::Instance().DiamondNumber(), diamonds);
    for (int levelId = 1002; levelId <= 1020 && !HasFailure(); ++levelId) Win(levelId);
    EXPECT_EQ(KeyModel::Instance().KeyCount(), 10);
}

// Else new content would wait for the next loading, and a restaurant that is not here yet would be refused.
TEST_F(JourneyTest, WhoHasAServerIsOnlineFromTheFirstLoadingOn) {
    GameMain::Start();
    Frames(3);
    EXPECT_FALSE(VersionManager::Instance().OfflineMode);
}
