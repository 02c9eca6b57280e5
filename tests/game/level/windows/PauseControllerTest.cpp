/*
 * Plays a level until its first order, pauses it, and checks what continuing, restarting and
 * leaving do to the scene's clock, the energy, the boosts and the level number. The first fixture
 * opens the pause window before a test begins; the tests then tap nodes by their path, with waits
 * where another window has to open or close. Many results are read from shared singletons and the
 * save, so a test sets the values it depends on first. The last test takes the plain level
 * fixture, because a robot has to play before the pause.
 */
#include "game/level/windows/PauseController.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Sprite.h"
#include "engine/motion/Particles.h"
#include "engine/ui/WindowClosing.h"
#include "game/config/ItemTables.h"
#include "game/economy/CoinModel.h"
#include "game/economy/EnergyModel.h"
#include "game/level/customers/OrderFrameController.h"
#include "game/level/kitchen/GameItemPool.h"
#include "game/level/session/GameBIManager.h"
#include "game/level/session/MapRootController.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/SetModel.h"
#include "game/world/Notice3Controller.h"
#include "tests/game/level/LevelFixture.h"

// Energy starts at 5, which lets a test see whether a try was charged: 5 means that it cost
// nothing, 4 that a restart was paid for.
class PauseControllerTest : public LevelFixture {
protected:
    PauseControllerTest() {
        EnergyModel::Instance().SetEnergy(5);
        EnterRestaurant(1001);
        StartLevel();
        // Without this wait the level could be paused before a guest has ordered, and a later
        // check that no orders are left would prove nothing.
        Until([this] { return Orders() > 0; });
        PauseController::Open(*level);
        // Gives the window time to open before the first tap.
        Play(0.5f);
    }
    // Counts the order frames in the node tree at this moment, so it falls to 0 once leaving has
    // cleared the map.
    size_t Orders() { return level->MapRoot->Owner().GetAllBelow<OrderFrameController>(false).size(); }
    // Needs both flags, since neither a paused level nor one that was left for the lobby may count
    // as running.
    bool IsRunning() { return Scene().IsStart() && !Scene().IsPause(); }
};

TEST_F(PauseControllerTest, TheLevelStopsUntilThePlayerContinues) {
    Pictures("pause");
    // This is the scene's own clock. Play(2) moves the windows on but not this clock, so the two
    // values are compared without a tolerance.
    float time = Scene().SceneTotalElapseTime;
    Tap("Pause/__Panel/SwitchGroup/BGMToggle");
    EXPECT_TRUE(SetModel::Instance().MusicClose());
    Play(2);
    EXPECT_EQ(Scene().SceneTotalElapseTime, time);
    Tap("Pause/__Panel/ContinueButton");
    Until([this] { return IsRunning(); });
    Play(1);
    EXPECT_GT(Scene().SceneTotalElapseTime, time);
    EXPECT_EQ(EnergyModel::Instance().EnergyNumber(), 5);

    // Taken from the pool and switched on by hand, so that the test needn't earn a combo. The
    // pause hides it through its alpha and leaves it active, and continuing has to bring the alpha
    // back from 0 to 1.
    Node& combo = *GameItemPool::Instance().GetClone(GamePrefabEnum::Combo5);
    combo.SetActive(true);
    Push(Key::Escape);                               // the back key opens the window, and closes it again
    Play(0.5f);
    EXPECT_FALSE(IsRunning());
    EXPECT_EQ(CanvasGroup::AlphaOf(combo), 0) << "it would lie over the window";
    Push(Key::Escape);
    Until([this] { return IsRunning(); });
    EXPECT_EQ(CanvasGroup::AlphaOf(combo), 1);
}

TEST_F(PauseControllerTest, ABoostCanBeSwitchedOnDuringAPause) {
    StoreUIModel& store = StoreUIModel::Instance();
    PlayerSave().MaxLevel = 1009;
    // One of each, so a boost that was used up reads 0 afterwards and one that was kept reads 1.
    for (BoostTypeEnum boost : {BoostTypeEnum::E_SuperCook, BoostTypeEnum::E_DoubleProfit}) store.AddBoost(boost, 1, {});
    // The window was opened before these boosts were added, so a frame has to pass before they are
    // tapped.
    Frames();
    Tap("Pause/__Panel/PropGroup/Boost/Boost1");
    Tap("Pause/__Panel/PropGroup/Boost/Boost2");
    Tap("Pause/__Panel/PropGroup/Boost/Boost2");     // takes it back
    Pictures("pause-boosts");
    // A tap only selects. The boost is still in stock here and is taken when the level continues,
    // 1 - 1 = 0.
    EXPECT_EQ(store.BoostCount(BoostTypeEnum::E_SuperCook), 1);
    Tap("Pause/__Panel/ContinueButton");
    Until([this] { return IsRunning(); });
    EXPECT_TRUE(Result().UseSuperCookBoost);
    EXPECT_TRUE(level->DeskCtr->Owner().Find("Grill1/Cool")->Active()) << "the kitchen shows that nothing burns";
    EXPECT_FALSE(Result().UseDoubleCoinBoost);
    EXPECT_EQ(store.BoostCount(BoostTypeEnum::E_SuperCook), 0);
    EXPECT_EQ(store.BoostCount(BoostTypeEnum::E_DoubleProfit), 1);
}

// Next to one that has been in use since the level began.
TEST_F(PauseControllerTest, ATappedBoostIsMarked) {
    PlayerSave().MaxLevel = 3060;
    // The test puts none of these into the store, so the mark on Boost1 has to come from the
    // level's result.
    Result().UseSuperCookBoost = true;
    StoreUIModel::Instance().AddBoost(BoostTypeEnum::E_InstantCook, 1, {});
    Frames();
    Tap("Pause/__Panel/PropGroup/Boost/Boost3");
    std::vector<std::string> marked;
    for (Node* boost : At("Pause/__Panel/PropGroup/Boost").Children())
        if (boost->Find("UnLockState/UsedGroup")->Active()) marked.push_back(boost->Name());
    // The names follow the order of the children, not of the taps. The mark is there before the
    // level continues.
    EXPECT_EQ(marked, std::vector<std::string>({"Boost1", "Boost3"}));
}

TEST_F(PauseControllerTest, ARestartWithoutEnergyKeepsThisTry) {
    // Set after the level has started, so this try goes on, while a restart can't be paid and
    // leads to the offers instead.
    EnergyModel::Instance().SetEnergy(0);
    Tap("Pause/__Panel/Ways/ReplayButton");
    Play(0.5f);
    Tap("BuyEnergy/__Panel/CloseButton");
    Play(0.5f);
    Tap("PassLevelGiftBagUI/__Panel/CloseButton");   // declines endless energy, too
    Play(0.5f);
    Tap("Pause/__Panel/ContinueButton");
    Until([this] { return IsRunning(); });
    // A restart would have set the clock back to 0; more than 2 shows that the old try goes on.
    EXPECT_GT(Scene().SceneTotalElapseTime, 2);
}

TEST_F(PauseControllerTest, ARestartBeginsTheSameLevel) {
    // With 1002 won, the next new level would be 1003. That tells a restart of 1001 apart from a
    // start of whatever comes next.
    ClientMgr::Instance().GetStorageCookUpgradeData(1).LevelResults.GetOrAdd("1002").Success = true;
    Tap("Pause/__Panel/Ways/ReplayButton");
    Until([this] { return CanTap("GameUI/TopGameUI/PauseButton"); });
    EXPECT_EQ(level->LevelId, 1001) << "even if it isn't the player's next one";
    Tap("GameUI/TopGameUI/PauseButton");            // no effect: the level waits already, and continues by itself
    Until([this] { return IsRunning(); });
    // The clock has begun anew, and the new try has cost one energy, 5 - 1 = 4.
    EXPECT_LT(Scene().SceneTotalElapseTime, 1);
    EXPECT_EQ(EnergyModel::Instance().EnergyNumber(), 4);
    EXPECT_EQ(GameBIManager::Instance().LevelInfo.enterMode, "retry");
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/Pause"));
}

// While the pause window fades, the next try hasn't begun.
TEST_F(PauseControllerTest, ARestartThatIsCutShortCostsNothing) {
    Tap("Pause/__Panel/Ways/ReplayButton");
    // True means that the game's window may close at once, false that the player is asked first.
    EXPECT_TRUE(WindowClosing::Instance().Ask()) << "there is nothing left to lose";
    SceneFsm::Instance().BackToLogin();
    Play(1);
    // The restart was tapped but its level never began, so the energy is still 5.
    EXPECT_EQ(EnergyModel::Instance().EnergyNumber(), 5);
}

TEST_F(PauseControllerTest, ClosingTheGamesWindowAsksFirst) {
    Tap("Pause/__Panel/ContinueButton");
    Until([this] { return IsRunning(); });
    Notice3Controller::Open(1015, "UI_notice");      // its cross and that of the game's window are easily mixed up
    Play(0.5f);
    EXPECT_FALSE(WindowClosing::Instance().Ask());
    Play(0.5f);
    Push(Key::Escape);                               // stays
    Play(0.5f);
    // Escape has dismissed the first question, so this request counts as a first one again and is
    // refused.
    EXPECT_FALSE(WindowClosing::Instance().Ask());
    Play(0.2f);
    // Only 0.2 seconds after the last request, so it is refused. The next one comes 0.7 seconds
    // after it and is accepted.
    EXPECT_FALSE(WindowClosing::Instance().Ask()) << "a double click";
    Play(0.5f);
    EXPECT_TRUE(CanTap("Exit/__Panel/LeaveButton"));
    EXPECT_TRUE(WindowClosing::Instance().Ask()) << "the second time, the player means it";
}

TEST_F(PauseControllerTest, LeavingLeadsToTheLobbyAndTheSameLevel) {
    // Remembered before leaving, because an abandoned level must not pay out anything.
    int coins = CoinModel::Instance().CoinNumber();
    Tap("Pause/__Panel/Ways/ExitButton");
    Play(0.5f);
    Pictures("exit");
    Tap("Exit/__Panel/CloseButton");                 // the player stays
    Play(0.5f);
    // Closing the question returns to the pause; it doesn't continue the level.
    EXPECT_TRUE(Scene().IsPause());
    Tap("Pause/__Panel/Ways/ExitButton");
    Play(0.5f);
    Tap("Exit/__Panel/LeaveButton");
    Until([] { return !ClientMgr::Instance().IsInGame(); });
    Play(1);
    EXPECT_FALSE(Scene().IsStart());
    EXPECT_EQ(Orders(), 0u);
    // Level 1001 wasn't won, so the lobby offers it again.
    EXPECT_EQ(level->LevelId, 1001);
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), coins);
    Until([this] { return CanTap("MainUI/RightBottomUI/StartButton"); });    // the lobby first checks whether it has something to show
    Tap("MainUI/RightBottomUI/StartButton");
    Until([this] { return IsRunning(); });
}

TEST_F(PauseControllerTest, LeavingAnEarlierLevelOffersTheNextNewOne) {
    ClientMgr::Instance().GetStorageCookUpgradeData(1).LevelResults.GetOrAdd("1002").Success = true;
    Tap("Pause/__Panel/Ways/ExitButton");
    Play(0.5f);
    Tap("Exit/__Panel/LeaveButton");
    // Read straight after the tap, without a wait. 1002 is already won, so the number moves from
    // 1001 to 1003.
    EXPECT_EQ(level->LevelId, 1003);
}

using PausedKitchenTest = LevelFixture;

// Otherwise a pause would take as much processor time as the game.
TEST_F(PausedKitchenTest, IsNotRedrawn) {
    EnterRestaurant(1012);
    StartLevel();
    RobotController player(*level);
    player.Running = true;
    Until([&] {                                      // a guest is waiting, and there is steam over a stove
        // The robot moves one sixtieth of a second for each check of the condition, so that orders
        // get cooked and steam rises.
        player.Tick(1 / 60.0f);
        return std::ranges::any_of(level->MapRoot->Owner().GetAllBelow<Particles>(false), [](Particles* steam) { return steam->Count() > 3; });
    }, 60);
    PauseController::Open(*level);
    Play(3);                                         // coins in the air arrive
    Atlases::Instance().Wait();                      // pictures load in real time, which takes longer on a busy machine
    // Anything that still moved or loaded would cause a redraw, which is why both waits come
    // first.
    EXPECT_FALSE(IsRedrawn());
    Tap("Pause/__Panel/ContinueButton");
    Until([this] { return !Scene().IsPause(); });
    // The counterpart: it shows that the check does notice a running kitchen.
    EXPECT_TRUE(IsRedrawn());
}
