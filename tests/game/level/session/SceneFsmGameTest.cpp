/*
 * Takes levels through start, pause, loss, revival and exit in a real restaurant, and checks the
 * clock, the save and the windows on the way. Tests steer the scene with dispatched events or
 * taps, and let it react with Play, Frames or Until before they look at the result. Several of
 * them run a table of cases on one scene, where each row starts from what the row before has left
 * behind. The last tests look at single rules for random levels, combos, rewards and tips, which
 * need no running level.
 */
#include "game/level/session/SceneFsmGame.h"

#include "game/config/MapTables.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/CommonGetRewardTopController.h"
#include "game/economy/EnergyModel.h"
#include "game/economy/Presents.h"
#include "game/level/kitchen/PlateComponent.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "game/level/roles/ComboManager.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageMaps.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/ads/FakeAdverts.h"
#include "tests/game/config/ChangedTables.h"
#include "tests/game/level/LevelFixture.h"

// Every test starts with restaurant 1001 entered but its level not begun; those that need a
// running level start it themselves.
struct SceneFsmGameTest : LevelFixture {
    SceneFsmGameTest() { EnterRestaurant(1001); }
};

TEST_F(SceneFsmGameTest, TimeRunsOnlyDuringALevel) {
    // A pause that comes before the level has begun must leave no trace.
    GameEventDispatcher::Dispatch(GamePauseEvent{});
    EXPECT_FALSE(Scene().IsPause());
    Frames(30);
    EXPECT_EQ(Scene().SceneTotalElapseTime, 0);

    StartLevel();
    EXPECT_TRUE(ClientMgr::Instance().IsInGame());
    // The clock may already have moved while the level was starting, so only differences are
    // compared.
    float before = Scene().SceneTotalElapseTime;
    Play(1);
    EXPECT_NEAR(Scene().SceneTotalElapseTime - before, 1, 0.05f);
    Scene().SetSpeedRatio(3);
    // A ratio of 0 must not replace the 3: the next second counts threefold, which makes 1 + 3 × 1
    // = 4 in all.
    Scene().SetSpeedRatio(0);
    Play(1);
    EXPECT_NEAR(Scene().SceneTotalElapseTime - before, 4, 0.2f);

    NoticeController::Open(*level->MapRoot, {.DescString = "Something has come"});
    // The window needs these frames to open and stop the clock; `before` is read only after that.
    Frames();
    before = Scene().SceneTotalElapseTime;
    Play(1);
    EXPECT_EQ(Scene().SceneTotalElapseTime, before) << "the level stands still below a window";
    Tap("Notice/__Panel/OkButton");
    Play(1);
    EXPECT_GT(Scene().SceneTotalElapseTime, before);

    GameEventDispatcher::Dispatch(GamePauseEvent{});
    before = Scene().SceneTotalElapseTime;
    Play(1);
    EXPECT_EQ(Scene().SceneTotalElapseTime, before);
}

TEST_F(SceneFsmGameTest, ALostLevelWaitsUntilItIsRevivedOrGivenUp) {
    StartLevel();
    // The event is captured by value, because the steps run long after the table has been built.
    auto send = [](auto event) { return [event] { GameEventDispatcher::Dispatch(event); }; };
    std::function<void()> pause = send(GamePauseEvent{}), resume = send(GameResumeEvent{});
    std::function<void()> end = send(GameEndEvent{}), revive = send(GameBuyChanceReviveEvent{});
    // One level goes through all rows in order, and `now` is its state after the step. The same
    // event can mean different things: a revive does nothing while the level is merely paused, but
    // after a loss it clears the pause, the end and the waiting at once. A resume, on the other
    // hand, must not wake a level that is over.
    struct {
        const char* what;
        std::function<void()> happens;
        const char* now;
    } steps[] = {{"a window pauses it", pause, "begun, paused"},
                 {"a purchase comes too late", revive, "begun, paused"},
                 {"the window closes", resume, "begun"},
                 {"it is lost", end, "begun, paused, over, waits"},
                 {"a window opens over the offer", pause, "begun, paused, over, waits"},
                 {"and closes", resume, "begun, paused, over, waits"},
                 {"the player takes the chance", revive, "begun"},
                 {"it is lost again", end, "begun, paused, over, waits"},
                 {"the player gives up", [this] { level->MapRoot->OnGameFail(); }, "begun, paused, over"},
                 {"a purchase comes too late", revive, "begun, paused, over"},
                 {"it restarts", send(GameResetEvent{}), "begun"},
                 {"the player leaves", [this] { level->MapRoot->Exit(); }, ""},
                 {"a window opens in the lobby", pause, ""},
                 {"the level's last window closes", resume, ""}};
    for (auto& each : steps) {
        each.happens();
        // The flags are joined in a fixed order, so one comparison checks all four of them, also
        // those that should be off. An empty text means that none is set.
        std::string now = Scene().IsStart() ? "begun" : "";
        if (Scene().IsPause()) now += ", paused";
        if (Scene().IsGameEnd()) now += ", over";
        if (Scene().WaitsForRevive()) now += ", waits";
        EXPECT_EQ(now, each.now) << each.what;
    }
}

// Presents may come at the tap that begins the level, when a guide ends there.
TEST_F(SceneFsmGameTest, PresentsWaitUntilTheLevelIsOver) {
    ClientMgr::Instance().DebugFinishLevel(1005);
    EnterRestaurant(1006);
    UIManager::Instance().HideLoading();
    // Starting a level costs energy; with none left, the tap below would lead to an offer of
    // energy instead.
    EnergyModel::Instance().SetEnergy(5);
    EnterGamePreController::Play(Scene().lvCollection);
    Play(1);
    Tap("EnterGameUI/__Panel/Body/ButtonGroup/StartButton");
    Presents::Show(RewardList{{static_cast<int>(BoostTypeEnum::E_Candy), 1}});
    auto shown = [] { return UIManager::Instance().GetUIWindow(CommonGetRewardController::Path); };
    auto begun = [this] { return Scene().IsStart() && !Scene().IsPause(); };
    // Waiting for either of the two makes a present that comes too early fail the next check,
    // rather than letting the wait run on.
    Until([&] { return shown() || begun(); });
    EXPECT_FALSE(shown()) << "the level's goal would lie over it";
    Play(1);
    EXPECT_FALSE(shown());
    Presents::Fly({{DiamondReward, 5}}, {}, 0.8f);
    EXPECT_FALSE(CommonGetRewardTopController::ShowsCountersOnTop()) << "they would cover the pause button";
    GameEventDispatcher::Dispatch(GameEndEvent{});
    Play(1);
    EXPECT_FALSE(shown()) << "it would cover what has lost the level";
    // The present is only put off: it still has to appear once the ending has been seen.
    Until(shown);
}

TEST_F(SceneFsmGameTest, EveryEndingLeadsBackToTheRestaurant) {
    // The rows share one save. Two losses bring the fail count to 1 and then 2, and the win sets
    // it back to 0.
    struct {
        int score;
        bool won;
        int failures;
    } cases[] = {{0, false, 1}, {0, false, 2}, {100'000, true, 0}};
    for (auto& each : cases) {
        StartLevel();
        // Leaving the level puts a new result in place, so the old one is held here to be checked
        // afterwards.
        std::shared_ptr<LevelResult> result = level->LevelResult;
        result->CurrentScore = each.score;
        GameEventDispatcher::Dispatch(GameEndEvent{});
        // A second end must not count as a second loss; otherwise the first row would leave a fail
        // count of 2.
        GameEventDispatcher::Dispatch(GameEndEvent{});
        GameEventDispatcher::Dispatch(GamePauseEvent{});     // as if a window had opened over the level and closed again
        GameEventDispatcher::Dispatch(GameResumeEvent{});
        LeaveLevel();
        EXPECT_FALSE(Scene().IsStart());
        EXPECT_EQ(result->IsSuccess, each.won);
        EXPECT_EQ(ClientMgr::Instance().GetStorageCookUpgradeData(1).FailCount, each.failures);
        EXPECT_NE(level->LevelResult, result);
    }
    // One entry for each loss, and the win has not removed them.
    EXPECT_EQ(ClientMgr::Instance().FailLevelID, (std::vector{1001, 1001}));
    EXPECT_TRUE(ClientMgr::Instance().GetStorageCookUpgradeData(1).OpenUpgrade);
}

TEST_F(SceneFsmGameTest, HelpIsOfferedAfterTwoLosses) {
    auto& restaurant = ClientMgr::Instance().GetStorageCookUpgradeData(1);
    ClientMgr::Instance().DebugFinishLevel(1020);
    for (bool vip : {false, true}) {
        FakeAdverts::Use().ready = !vip;                     // VIPs need no video
        PlayerSave().IsVIP = vip;
        // The two losses are written into the save instead of being played.
        restaurant.FailLevelId = level->LevelId;
        restaurant.FailCount = 2;
        level->ResetByGame({});
        level->MapRoot->Enter();
        Until([this] { return CanTap("BuffSelectUI/__Panel/MainGroup/Buff1"); });
        // The level stands still behind the offer and goes on only when a card has been taken.
        EXPECT_TRUE(Scene().IsPause());
        Play(1);
        Pictures(vip ? "help-vip" : "help");
        AdvertisingBuffManager& help = AdvertisingBuffManager::Instance();
        if (!vip) {                                          // the player asks for other cards
            Tap("BuffSelectUI/__Panel/ButtonGroup/AdvanceButton");
            Frames(3);
            EXPECT_GE(help.GetShowBigCount(), 2);
        }
        // The id is read after the cards may have been exchanged, and before the tap that takes
        // the first one. A single buff with the id 12 would give the string "12_".
        std::string shown = fmt::format("{}_", help.Shown().front()->buffId);
        Tap("BuffSelectUI/__Panel/MainGroup/Buff1");
        Until([this] { return Scene().IsStart() && !Scene().IsPause(); });
        EXPECT_EQ(help.GetBuffString(), shown);
        GameEventDispatcher::Dispatch(GameEndEvent{});
        LeaveLevel();
    }
}

TEST_F(SceneFsmGameTest, AnotherChanceGivesBackTimeAndRemovesBurntFood) {
    StartLevel();
    PlateComponent& hand = *MasterComponent::Instance()->GetPlateComponents("Default").front();
    struct {
        std::function<void()> revive;
        // This is the elapsed time after the revival, not the time that remains. From 100 seconds,
        // the first case gives back 30, the second 15 and the last none.
        float left;
    } cases[] = {{[] { GameEventDispatcher::Dispatch(GameBuyTimeCustomerReviveEvent{}); }, 70},
                 {[] { GameEventDispatcher::Dispatch(GameVideoTimeCustomerReviveEvent{}); }, 85},
                 {[] { GameEventDispatcher::Dispatch(GameBuyChanceReviveEvent{}); }, 100}};
    for (auto& each : cases) {
        Scene().SceneTotalElapseTime = 100;
        Result().TriggeredFailedType = GameFailedTypeEnum::E_Burnt;
        GameEventDispatcher::Dispatch(GamePauseEvent{});
        // If this early revive gave back time as well, the first case would end at 40 instead of
        // 70.
        each.revive();                                 // a purchase that was completed too late
        EXPECT_TRUE(Scene().IsPause());
        GameEventDispatcher::Dispatch(GameEndEvent{});
        // The food is put into the hand after the loss, so that only the revival itself can clear
        // it away. The 4 is the charcoal of BoostButtonsTest.
        hand.Put(4);
        each.revive();
        EXPECT_EQ(hand.CurrentFoodId, 0);
        EXPECT_FALSE(Scene().IsPause());
        EXPECT_EQ(Scene().SceneTotalElapseTime, each.left);
        EXPECT_EQ(Result().TriggeredFailedType, GameFailedTypeEnum::E_None);
    }
}

TEST_F(SceneFsmGameTest, LevelsBeyondTheDesignedOnesAreRandom) {
    // `first` and `last` bound the row whose rules the level may borrow. Level 1005 has its own
    // row, so its range is a single number; 1021 draws from the same five rows as 1011.
    struct {
        int level, first, last;
    } cases[] = {{1005, 1005, 1005}, {1011, 1011, 1015}, {1017, 1041, 1045}, {1021, 1011, 1015}};
    for (auto [id, first, last] : cases)
        for (int i = 0; i < 20; ++i) {
            // The row is drawn at random, so a single switch could land in the range by luck.
            level->Switch(id);
            EXPECT_EQ(level->LevelId, id);
            EXPECT_GE(level->CopyConfig->LevelId, first);
            EXPECT_LE(level->CopyConfig->LevelId, last);
            // The timeline has to belong to the drawn row, or the guests of one level would come
            // with the goals of another.
            EXPECT_EQ(level->TimelineConfig->LevelId, level->CopyConfig->LevelId);
        }
    ExpectLog(testing::HasSubstr("no level 7001"));
    level->Switch(7001);
    // An unknown level changes nothing: 1021 is still there from the last case above.
    EXPECT_EQ(level->LevelId, 1021);
}

TEST_F(SceneFsmGameTest, ALevelIsFoundEvenIfItsRandomRowIsMissing) {
    // With this value 1004 counts as a random level whose drawn row does not exist, so its own row
    // has to step in.
    ChangeRows<MapConfig>("game", "mapconfig", [](auto& restaurants) { restaurants[0].FixedLevel = -90; });
    level->Switch(1004);
    EXPECT_EQ(level->CopyConfig->LevelId, 1004);
}

TEST_F(SceneFsmGameTest, AComboBreaksWhenItsTimeIsOver) {
    ComboManager& combo = *level->ComboMgr;
    auto guest = std::make_shared<Customer>(*level, 0, TimelineCustomerInfo{}, level->CustomerTypeConfigs->front());
    std::vector<int> counts;
    for (int i = 0; i < 6; ++i) {
        combo.AddCombo(*guest);
        counts.push_back(combo.currentComboCount);
        combo.Tick(0.5f);
    }
    // Gaps of half a second keep the combo alive up to 5. The gap after the fifth is too long, so
    // the sixth starts again at 1.
    EXPECT_EQ(counts, (std::vector{1, 2, 3, 4, 5, 1}));
    // The count has stood at 1 twice, at the first and at the sixth call.
    EXPECT_EQ(Result().ComboCountMap[1], 2);
    auto second = std::ranges::find(*level->ComboConfigs, 2, &ComboConfig::Id);
    combo.AddCombo(*guest);
    // The call above has raised the count to 2; the reset makes the next one a first again, so
    // that the limit in the second row applies to the wait.
    combo.ResetByGame();
    combo.AddCombo(*guest);
    combo.Tick(static_cast<float>(second->Time));           // to the very end
    combo.AddCombo(*guest);
    // A wait of exactly the allowed time already breaks the combo; otherwise the count would be 2.
    EXPECT_EQ(combo.currentComboCount, 1);
}

TEST_F(SceneFsmGameTest, TheBinNeverTakesMoreThanWasEarned) {
    Result().PassType = GamePassTypeEnum::E_Coin;
    Result().RewardCoins = Result().CurrentScore = 30;
    // 30 - 50 would be -20; both the coins and the score stop at 0.
    Result().AddCoins(-50);
    EXPECT_EQ(Result().RewardCoins, 0);
    EXPECT_EQ(Result().CurrentScore, 0);
}

TEST_F(SceneFsmGameTest, ARewardThatIsListedTwiceIsPaidTwice) {
    // The level's row is shared, so a copy is changed and the table itself stays as it is.
    auto row = std::make_shared<CopyConfig>(*level->CopyConfig);
    row->Reward1_ID = row->Reward2_ID = 101;
    row->Reward1_Num = 2;
    row->Reward2_Num = 3;
    level->CopyConfig = row;
    // The rewards are gathered during the reset, so the changed row has to be in place before it.
    level->ResetByGame({});
    // 2 + 3 = 5; if the second entry replaced the first, it would be 3.
    EXPECT_EQ(Result().ExtraRewardMap[101], 5);
}

TEST_F(SceneFsmGameTest, HappyGuestsTip) {
    // Patience of 0.8 still earns the whole tip, 0.75 and 0.7 earn 8 and 5 of 10, and 0.6 earns
    // nothing. In the last row the guild's help raises a full tip of 7 to 8.
    struct {
        int full;
        float patience;
        bool guildHelps;
        int tip;
    } cases[] = {{10, 0.9f, false, 10}, {10, 0.8f, false, 10}, {10, 0.75f, false, 8}, {10, 0.7f, false, 5}, {10, 0.6f, false, 0}, {7, 1, true, 8}};
    for (auto [full, patience, guildHelps, tip] : cases) EXPECT_EQ(LevelResult::TipFor(full, patience, patience * 5, guildHelps), tip) << patience;
}

TEST_F(SceneFsmGameTest, TheRestaurantCanBeLeftInTheMiddleOfALevel) {
    StartLevel();
    Play(5);
    SceneFsm::Instance().BackToLogin();
    Until([] { return SceneFsm::Instance().GetCurrSceneType() == SceneType::Loading; });
    EXPECT_FALSE(MasterComponent::Instance());
    EXPECT_FALSE(ClientMgr::Instance().IsInGame());          // otherwise the next lobby would tell no news
    GameEventDispatcher::Dispatch(GameEndEvent{});           // nobody listens any more
    GameEventDispatcher::Dispatch(GameResumeEvent{});
    // A late reaction to the two events would show up only in the frames that follow.
    Frames(5);
}
