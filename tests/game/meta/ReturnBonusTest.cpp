#include "game/meta/bonus/ReturnBonusModel.h"

#include "game/activity/checkchain/CheckStep.h"
#include "game/net/GameDay.h"
#include "game/services/PlayerPropertiesManager.h"
#include "tests/game/meta/MetaFixture.h"

struct ReturnBonusTest : MetaFixture {};

// The letter for some days, the larger present for more of them: never both.
TEST_F(ReturnBonusTest, WhoComesBackGetsOnePresent) {
    struct {
        int away;                                    // days
        bool letter, present;
    } cases[] = {{1, false, false}, {4, true, false}, {7, false, true}, {40, false, true}};
    for (auto [away, letter, present] : cases) {
        CheckSteps::Ask(CheckPlace::CheckCycleEnergy);
        int boosts = PlayerSave().BoostsData.Get("2");
        Pass(away * day);
        CheckSteps::Ask(CheckPlace::CheckCycleEnergy);
        EXPECT_EQ(PlayerSave().BoostsData.Get("2") - boosts, letter) << away;
        EXPECT_EQ(PlayerSave().UnClaimedReturnBonusId != 0, present) << away;
    }
}

// He has left at the title, so the server finds that he was hardly away.
TEST_F(ReturnBonusTest, WhoHasSeenTheTitleInBetweenIsWelcomedBackAllTheSame) {
    CheckSteps::Ask(CheckPlace::CheckCycleEnergy);
    int boosts = PlayerSave().BoostsData.Get("2");
    for (int days : {30, 2}) Pass(days * day);
    bool told = false;
    PlayerPropertiesManager::Instance().Sync([&told](bool) { told = true; });
    Await([&told] { return told; });
    CheckSteps::Ask(CheckPlace::CheckCycleEnergy);
    EXPECT_EQ(PlayerSave().BoostsData.Get("2"), boosts) << "no letter besides";
    EXPECT_EQ(PlayerSave().UnClaimedReturnBonusId.Get(), 3);
}
