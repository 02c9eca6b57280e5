/*
 * Lets a player stay away for a number of days, syncs with the server and checks which bonus waits
 * to be claimed, then shows the window for it and closes it.
 */
#include "game/meta/bonus/ReturnBonusModel.h"

#include "game/net/PlayerPropertiesManager.h"
#include "tests/game/meta/MetaFixture.h"

struct ReturnBonusTest : MetaFixture {};

TEST_F(ReturnBonusTest, TheBonusDependsOnTheDaysAway) {
    struct {
        int away;                                    // days
        int bonus;
    } cases[] = {{4, 0}, {7, 1}, {40, 3}};
    for (auto [away, bonus] : cases) {
        Pass(away * day);
        bool answered = false;
        PlayerPropertiesManager::Instance().Sync([&answered](bool) { answered = true; });
        Await([&answered] { return answered; });
        ReturnBonusModel::Instance().CheckReturnBonus();
        EXPECT_EQ(PlayerSave().UnClaimedReturnBonusId.Get(), bonus) << away;
    }
    // The last case, 40 days, has left bonus 3 unclaimed, so there is something to show.
    EXPECT_TRUE(ReturnBonusModel::Instance().TryPopReturnBonus());
    Play(0.5f);
    Pictures("welcomeback");
    Tap("WelcomeBack/__Panel/Button");
    Play(3);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/WelcomeBack"));
}
