/*
 * Uses the debug menu's entries and checks what they change in the game. The first test goes
 * through the windows as a player would; most others find an entry with Search and call its `run`
 * with two texts, which needs no open menu. Each fixture sets up the part of the game that its
 * entries work on: a player, a season or a running level.
 */
#include "game/debug/DebugMenu.h"

#include "engine/ui/InputField.h"
#include "game/activity/battle_pass/BattlePassActivityModel.h"
#include "game/activity/feast/Easter2020ActivityModel.h"
#include "game/activity/fund/ThanksGivingFundActivityModel.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/Text.h"
#include "game/config/activity/GalleryConfigManager.h"
#include "game/core/GameDay.h"
#include "game/debug/DebugTools.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/roles/MasterComponent.h"
#include "game/world/KeyModel.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/boot/PlayerFixture.h"
#include "tests/game/level/LevelFixture.h"

namespace {

struct DebugMenuTest : PlayerFixture {
    // The variable has to be set before a test starts the game and its debug tools. The destructor
    // removes it, so that it doesn't reach other tests of the same process.
    DebugMenuTest() { setenv("ORLENTA_DEBUG", "1", 1); }
    ~DebugMenuTest() override { unsetenv("ORLENTA_DEBUG"); }

    static constexpr const char* panel = "DebugMenu/__Panel/";
    // Opens the menu if it isn't open yet, chooses the area, fills in the first value and taps the
    // entry. The area comes before the entry, since the list of entries depends on it. Without a
    // value the field is emptied, so none is left from the call before.
    void Run(const std::string& area, const std::string& title, const std::string& first = {}) {
        SCOPED_TRACE(title);
        if (!UIManager::Instance().GetUIWindow("Debug/Menu")) Tap("DebugTools/Menu");
        Play(0.5f);
        Tap(Cell("Areas", area));
        At(fmt::format("{}First", panel)).Get<InputField>()->SetText(first);
        Tap(Cell("Entries", title));
        Play(0.5f);
    }
    Node& Cell(const std::string& list, const std::string& title) {
        // Looks for the exact text of a label and returns the parent of its node, which is the
        // part to tap.
        for (Label* label : At(fmt::format("{}{}/Content", panel, list)).GetAllBelow<Label>())
            if (label->Text() == title) return *label->Owner().Parent();
        ADD_FAILURE() << "there is no " << title;
        // A reference has to be returned even after the failure is noted, so the root stands in.
        return At("UIRoot");
    }
};

TEST_F(DebugMenuTest, LeadsAnywhereAtOnce) {
    GameMain::Start();
    DebugTools::Start();
    GoOnUntil([] { return Level(); });
    Run("A running level", "Win it");
    GoOnUntil([] { return UIManager::Instance().GetUIWindow("Common/MainUI"); });
    WorldGuideManager::Instance().StopAllGuide();    // they would lead the player into the next level
    AnswerLobby([this] { GoOn(); });
    EXPECT_EQ(ClientMgr::Instance().GetCurrLevelIdInCurMap(), 1002);

    Tap("DebugTools/Menu");
    Play(0.5f);
    Pictures("debug-menu");
    Run("Goods", "Gems", "7");
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 7);
    // Text that isn't a number leaves the 7 gems alone and shows a notice, which has to be closed
    // before the menu can be used again.
    Run("Goods", "Gems", "many");
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 7) << "this isn't a number";
    Tap("Notice/__Panel/OkButton");
    // Taken before the jump, to measure how far the game's time moves.
    int64_t now = GameDay::Now();
    Run("Clock", "Days later", "3");
    EXPECT_NEAR(static_cast<double>(GameDay::Now() - now), 3 * 86'400'000.0, 3'600'000);   // the game runs fast; the server corrects it
    Tap("Notice/__Panel/OkButton");
    DebugMenu::Search("The storage is full").front()->run("", "");
    Play(0.5f);
    EXPECT_EQ(At("Notice/__Panel/Text").Get<Label>()->Text(), Text("UI_storagefull_notice_text"));
    Tap("Notice/__Panel/OkButton");
    Run("Levels", "Play a level", "1012");
    GoOnUntil([] { return Level(); });
    EXPECT_EQ(Level()->LevelId, 1012);
    Pictures("debug-level");
}

// The earlier restaurants cost most of these keys; without the rest no other one could ever be opened.
TEST_F(DebugMenuTest, WonLevelsBringTheirKeys) {
    SkipIntroduction();
    GameMain::Start();
    GoOnUntil([] { return ClientMgr::Instance().GetWorldModel(); });
    // Returns the keys in hand and the keys ever won, after the entry has run.
    auto run = [](const char* title, const char* level) {
        DebugMenu::Search(title).front()->run(level, "");
        return std::pair(KeyModel::Instance().KeyCount(), KeyModel::Instance().TotalKeyCount());
    };
    EXPECT_EQ(run("Win a restaurant up to", "1005"), std::pair(4, 4));
    // Going to 3006 raises the total from 4 to 24, but the keys in hand stay at 4.
    EXPECT_EQ(run("Play a level", "3006"), std::pair(4, 24)) << "20 were spent on two restaurants";
    // Both counts grow by 6 here; one level further adds nothing to either.
    EXPECT_EQ(run("Win a restaurant up to", "3011"), std::pair(10, 30));
    EXPECT_EQ(run("Win a restaurant up to", "3012"), std::pair(10, 30));
}

struct DebugSeasonTest : SeasonFixture {};

// The next season of a kind has the same bundles, so nothing is downloaded again; its record is its own.
TEST_F(DebugSeasonTest, TheNextSeasonBeginsAtOnce) {
    Publish("activities/fund");
    // The progress is set before Load, as the fund opens only for a player who has come far
    // enough.
    Save().MaxLevel = 1020;
    Save().StarterPackBuyCount = 1;
    Load();
    auto& fund = ThanksGivingFundActivityModel::Instance();
    Await([&] {
        ActivityModel::Instance().CheckActivityResState();
        return fund.IsActivityOpened();
    });
    // A copy, because the entry changes the fund's id.
    std::string first = fund.ActivityId();
    DebugMenu::Search("Begin the next season").front()->run("fund", "");
    // A few frames must do, with no waiting for downloads as above.
    Frames(3);
    EXPECT_NE(fund.ActivityId(), first);
    EXPECT_TRUE(fund.IsActivityOpened());
}

TEST_F(DebugSeasonTest, PassCoinsCanBeTakenBack) {
    Publish("activities/battlepass");
    Save().MaxLevel = 1014;
    Load();
    Frames(2);
    BattlePassActivityModel& pass = BattlePassActivityModel::Instance();
    pass.BuyCoins(100);
    // Remembers where 100 coins lead. After 900 more and 900 less, the level and the coins within
    // it must be the same again, not just the total.
    int level = pass.currentLevel(), coins = pass.currentCoins();
    pass.BuyCoins(900);
    pass.OnBuyGoldenTicket();
    DebugMenu::Search("Pass coins").front()->run("-900", "");
    EXPECT_THAT(std::tuple(pass.totalCoins(), pass.currentLevel(), pass.currentCoins()), std::tuple(100, level, coins));
    DebugMenu::Search("the pass's ticket back").front()->run("", "");
    EXPECT_FALSE(pass.goldenTicketState());
}

TEST_F(DebugSeasonTest, TokensCountDoubleFromTheGivenTime) {
    GalleryConfigManager::Instance().InitActivityConfigs();
    GalleryActivityModelManager::Instance().Init();
    Publish("activities/easter");
    Save().MaxLevel = 1040;
    Load();
    Frames(2);
    EXPECT_EQ(Easter2020ActivityModel::Instance().GetMultiplier(), 1);
    // The start lies in the past, so the doubling holds at once.
    DebugMenu::Search("count double").front()->run("easter", "-1");
    EXPECT_EQ(Easter2020ActivityModel::Instance().GetMultiplier(), 2);
}

struct DebugRobotTest : LevelFixture {
    // Needs a started level. Plays it for the given time at 60 frames a second, so 18 s are 1080
    // frames, and counts how often the automatic player sets the idle master to work.
    int TapsIn(float seconds) {
        RobotController player(*level);
        player.Running = true;
        int taps = 0;
        for (int frame = 0; frame < static_cast<int>(seconds * 60); ++frame) {
            bool idle = MasterComponent::Instance()->IsIdle();
            player.Tick(1 / 60.0f);
            // Compared right after Tick and before the frame runs, so only what this player did in
            // its turn is counted.
            taps += idle && !MasterComponent::Instance()->IsIdle();
            Frames();
        }
        return taps;
    }
};
TEST_F(DebugRobotTest, TheAutomaticPlayerKeepsTheGivenDelays) {
    EnterRestaurant(1005);
    StartLevel();
    auto ask = [](const char* action, const char* think) {
        DebugMenu::Search("automatic player").front()->run(action, think);
        // The entry answers with a notice, which is closed so that the level goes on.
        UIManager::Instance().CloseWindow("Common/Notice");
    };
    // At most three delays of 5 s fit into 18 s. Without them there are more than four taps in
    // that time.
    auto slowly = testing::AllOf(testing::Ge(1), testing::Le(3));
    EXPECT_GT(TapsIn(18), 4);
    ask("5", "");
    EXPECT_THAT(TapsIn(18), slowly);
    ask("0", "5");
    EXPECT_THAT(TapsIn(18), slowly);
    // Neither an empty text nor a wrong one changes a delay, so the 5 s from before still hold.
    ask("", "soon");
    EXPECT_THAT(TapsIn(18), slowly) << "this isn't a number";
}

}  // namespace
