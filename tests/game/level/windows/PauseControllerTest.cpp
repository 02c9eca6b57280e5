#include "game/level/windows/PauseController.h"

#include "game/economy/CoinModel.h"
#include "game/level/windows/EnergyModel.h"
#include "game/lobby/SetModel.h"
#include "tests/game/level/LevelFixture.h"

class PauseControllerTest : public LevelFixture {
protected:
    PauseControllerTest() {
        EnergyModel::Instance().SetEnergy(5);
        EnterRestaurant(1001);
        StartLevel();
        Play(3);
        PauseController::Open(*level);
        Play(0.5f);
    }
    bool Runs() { return Scene().IsStart && !Scene().IsPause; }
};

TEST_F(PauseControllerTest, TheLevelStandsStillUntilThePlayerGoesOn) {
    Pictures("pause");
    float time = Scene().SceneTotalElapseTime;
    Tap("Pause/__Panel/SwitchGroup/BGMToggle");
    EXPECT_TRUE(SetModel::Instance().MusicClose());
    Play(2);
    EXPECT_EQ(Scene().SceneTotalElapseTime, time);
    Tap("Pause/__Panel/ContinueButton");
    Until([this] { return Runs(); });
    Play(1);
    EXPECT_GT(Scene().SceneTotalElapseTime, time);
    EXPECT_EQ(EnergyModel::Instance().EnergyNumber(), 5);
}

TEST_F(PauseControllerTest, TheLevelBeginsAnew) {
    Tap("Pause/__Panel/ReplayButton");
    Until([this] { return Runs(); });
    EXPECT_LT(Scene().SceneTotalElapseTime, 1);
    EXPECT_EQ(EnergyModel::Instance().EnergyNumber(), 4);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/Pause"));
}

TEST_F(PauseControllerTest, WhoeverLeavesFindsTheLobbyAndTheSameLevel) {
    int coins = CoinModel::Instance().CoinNumber();
    Tap("Pause/__Panel/ExitButton");
    Play(0.5f);
    Pictures("exit");
    Tap("Exit/__Panel/CloseButton");                 // no, he stays
    Play(0.5f);
    EXPECT_TRUE(Scene().IsPause);
    Tap("Pause/__Panel/ExitButton");
    Play(0.5f);
    Tap("Exit/__Panel/LeaveButton");
    Until([] { return !ClientMgr::Instance().IsInGameing(); });
    Play(1);
    EXPECT_FALSE(Scene().IsStart);
    EXPECT_EQ(level->LevelId, 1001);
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), coins);
    Tap("MainUI/StartButton");
    Until([this] { return Runs(); });
}
