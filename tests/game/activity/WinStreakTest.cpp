// Both win streaks: what counts, what ends them, what they bring, and their windows in the whole game.
#include "engine/ui/Label.h"
#include "game/activity/challenge/weekly_win_streak/WinStreakNewModel.h"
#include "game/activity/challenge/win_streak/WinStreakActivityModel.h"
#include "game/config/BonusTables.h"
#include "game/config/NPCConfigManager.h"
#include "game/config/WorldConfigManager.h"
#include "game/config/activity/GalleryConfigManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/save/StorageChallenges.h"
#include "game/shop/store/StoreUIModel.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

// Feeds wins, defeats and departures into two win streaks and checks their counts, prizes, opening
// times and windows. WinStreakTest sends the outcome of one prepared level straight to
// ActivityUtils through Play(), then reads the models and the save. Its tables of events are
// cumulative: a row starts from the count that the row before it left behind, so rows can't be
// reordered or dropped alone. WinStreakJourneyTest checks the same rules by tapping through the
// running game, restart included. Times are milliseconds counted from a Monday midnight, so monday
// + 4 * day is the start of a Friday.
constexpr int64_t day = 24LL * 60 * 60 * 1000, monday = 18'519 * day;     // 14 September 2020

struct WinStreakTest : SeasonFixture {
    // Left means that the player walked out, Lost that the level was failed. The boost streak
    // survives Left, while the weekly one falls to zero after either.
    enum Event { Won, Lost, Left };

    void SetUp() override {
        SeasonFixture::SetUp();
        WorldConfigManager::InitConfigs();
        // Progress (1020) and the level played (1015) both lie beyond this start level, so the
        // tests begin with a player for whom the streaks are unlocked. The test of the first
        // weekly streak sets MaxLevel back to 1014 to undo that.
        SetGlobal(&GlobalConfig::WinningStreakStartLevel, 1014);
        Save().MaxLevel = 1020;
        auto rules = std::make_shared<CopyConfig>();
        level.LevelId = 1015;
        level.CopyConfig = rules;
        // The result is built from the level itself, so it comes after the id and the rules have
        // been filled in.
        level.LevelResult = std::make_shared<LevelResult>(level);
    }
    // Hides the fixture's Play(seconds), which is why a test that wants time to pass has to write
    // ::Fixture::Play. The second argument of OnLevelLost is true for Left and false for Lost.
    void Play(Event event) {
        if (event == Won) ActivityUtils::SaveResult(level);
        else ActivityUtils::OnLevelLost(level, event != Lost);
    }
    // One level is ended again and again, so a changed ActivityType or IsMap99 also affects the
    // results that follow, until it is set back.
    LevelCollection level;
};

TEST_F(WinStreakTest, OnlyALostLevelEndsTheBoostStreak) {
    Publish("activities/winstreak", {{"[1]", "[]"}, {"[1010]", "[]"}});
    Load();
    const WinStreakActivityModel& streak = WinStreakActivityModel::Instance();
    ASSERT_TRUE(streak.IsActivityOpened());
    struct {
        std::vector<Event> events;
        int row;
        bool boost;
    } cases[] = {{{Won, Won, Won}, 3, false}, {{Left}, 3, false}, {{Won, Won}, 5, true},
                 {{Won, Left}, 6, true}, {{Lost}, 0, false}, {{Won}, 1, false}};
    // The count runs 3, 3, 5, 6, 0, 1. Three wins bring no boost and five do; walking out after
    // the sixth win keeps both the count and the boost, and the defeat takes both away.
    for (auto& [events, row, boost] : cases) {
        for (Event event : events) Play(event);
        EXPECT_EQ(streak.GetWinLevelContinuousAmount(), row);
        EXPECT_EQ(streak.IsHaveBuff(BoostTypeEnum::E_AddComboTime), boost);
        EXPECT_EQ(streak.GetActiveBuffs().size(), boost ? 1u : 0u);
    }
    // The last row left a count of 1, so there is a streak to warn about. The final argument is
    // false because the level is being left, not failed.
    EXPECT_TRUE(WinStreakActivityModel::Instance().WarnBeforeLeaving(level, {}, {}, false)) << "the player may have forgotten the streak";
    // The warning has to go first, so that the picture and the words below come from the window
    // that ShowLosses opens.
    UIManager::Instance().CloseAllWindows();
    ActivityUtils::ShowLosses(level);                // the player was offered no further chance
    Frames(2);
    Picture("streak-lost.png");
    std::vector<std::string> words;
    for (Label* each : At("CommonTextUI").GetAllBelow<Label>()) words.push_back(each->Text());
    EXPECT_THAT(words, testing::Contains(testing::HasSubstr("pancakes")));
    // From here on the level belongs to another event. A defeat in it must leave the count at 1,
    // where the same defeat in an ordinary level would bring 0.
    level.ActivityType = EActivityType::OPS_EVENT_TYPE_EASTER;
    Play(Lost);
    EXPECT_EQ(streak.GetWinLevelContinuousAmount(), 1) << "levels of events don't count";
}

TEST_F(WinStreakTest, TheWeeklyStreakRunsFromFridayToSunday) {
    const WinStreakNewModel& week = WinStreakNewModel::Instance();
    // Both edges are tested a minute before and on the dot: the streak is closed at Thursday
    // 23:59, open from Friday 0:00, still open at Sunday 23:59, and closed again at Monday 0:00.
    // The start is thus included and the end is not.
    struct {
        int64_t time;
        bool open;
    } cases[] = {{monday, false},
                 {monday + 4 * day - 60'000, false},
                 {monday + 4 * day, true},
                 {monday + 7 * day - 60'000, true},
                 {monday + 7 * day, false}};
    for (auto [time, open] : cases) {
        SetTime(time);
        EXPECT_EQ(week.IsOpen(), open) << time - monday;
    }
    // This has to be checked before the first Play(), since a result may well write to the save.
    // The five questions above may not.
    EXPECT_TRUE(Save().WinStreakNew.Empty()) << "IsOpen must not change the save";

    SetTime(monday + 7 * day + 60'000);
    Play(Won);
    EXPECT_FALSE(WinStreakNewModel::Instance().TakeWin()) << "the weekend is over";
}

TEST_F(WinStreakTest, EnoughWinsInARowOpenABox) {
    // A Saturday, well inside the open days, so that the clock plays no part until the test moves
    // it.
    SetTime(monday + 5 * day);
    WinStreakNewModel& week = WinStreakNewModel::Instance();
    // Taken before the first win, because the check further down looks at the gain and not at the
    // total.
    int coins = StoreUIModel::Instance().BoostCount(BoostTypeEnum::E_DoubleProfit);
    struct {
        std::vector<Event> events;
        int wins, boxes;
    } cases[] = {{{Won, Won}, 2, 0},
                 {{Left}, 0, 0},
                 {{Won, Won, Won}, 3, 1},
                 {{Left}, 0, 1},
                 {std::vector<Event>(6, Won), 6, 2},
                 {{Lost}, 0, 2},
                 {std::vector<Event>(10, Won), 0, 3},
                 {std::vector<Event>(14, Won), 14, 5}};
    // Boxes stay open when the count falls: three wins open the first, and leaving then gives 0
    // wins but still 1 box. Six wins open the second. The run of ten opens the third and ends with
    // a count of 0 without any defeat, whereas the run of fourteen opens two more and keeps its
    // count.
    for (auto& [events, wins, boxes] : cases) {
        for (Event event : events) Play(event);
        EXPECT_EQ(week.WinCount(), wins);
        EXPECT_EQ(week.Level(), boxes);
    }
    EXPECT_EQ(StoreUIModel::Instance().BoostCount(BoostTypeEnum::E_DoubleProfit), coins + 2) << "from the second and the fifth box";
    // The flag works one way only: the win leaves the count at 14, but the defeat clears it. It is
    // taken back before the next wins, which would otherwise not count.
    level.IsMap99 = true;
    Play(Won);
    EXPECT_EQ(week.WinCount(), 14) << "a win in the holiday kitchen must not count";
    EXPECT_TRUE(week.AtStake(level, true).empty());
    Play(Lost);
    EXPECT_EQ(week.WinCount(), 0) << "but a defeat there must end the streak";
    level.IsMap99 = false;
    // Five boxes are open and the count is 0 after the defeat, so these fifteen wins in a row are
    // enough for the sixth and last box.
    for (int i = 0; i < 14; ++i) Play(Won);
    Play(Won);
    EXPECT_FALSE(week.IsOpen()) << "all boxes are open";
    Play(Won);                                       // before the last box was shown
    EXPECT_EQ(week.Level(), 6);
    // Writes the state by hand while the level stays at 6, a combination in which a further win
    // could reach past the last box. TakeWin has to refuse it.
    for (auto& [id, record] : Save().WinStreakNew) record->State = 0;
    Play(Won);
    EXPECT_FALSE(week.TakeWin()) << "a broken save must not open a box that doesn't exist";
    // With this state the result is ready to be shown. The first call opens it and the second must
    // not, so a player sees it once.
    for (auto& [id, record] : Save().WinStreakNew) record->State = 3;
    EXPECT_TRUE(week.OpenResult());
    EXPECT_FALSE(week.OpenResult());
    // Day 11 is the Friday of the following week (7 + 4). The old result was shown already, so
    // nothing is left to tell, and the new streak starts with no boxes.
    SetTime(monday + 11 * day);
    EXPECT_FALSE(week.OpenResult());
    EXPECT_TRUE(week.IsOpen());
    EXPECT_EQ(week.Level(), 0);
    EXPECT_TRUE(week.OpenStart());
    // Another week on (14 + 4). No level was played since OpenStart, yet a result is due, because
    // showing the start is enough to owe the player an ending.
    SetTime(monday + 18 * day);
    EXPECT_TRUE(week.OpenResult()) << "the player was told that the streak had begun";
}

// The player's first streak lasts three days from the win that unlocks it, on a Tuesday as well as at a weekend that is nearly over.
TEST_F(WinStreakTest, TheFirstWeeklyStreakBeginsWhenItIsUnlocked) {
    // The second time is Sunday 23:59, when an ordinary weekend would have one minute left. Both
    // must give the full three days.
    for (int64_t time : {monday + day, monday + 7 * day - 60'000}) {
        SetTime(time);
        // The second round needs a player without any streak on record, or it would carry on with
        // the one from Tuesday.
        Save().WinStreakNew.Clear();
        Save().MaxLevel = 1014;
        Play(Won);
        WinStreakNewModel& week = WinStreakNewModel::Instance();
        EXPECT_EQ(week.WinCount(), 1);
        EXPECT_EQ(week.GetStateLastTime(), 3 * day);
        EXPECT_FALSE(week.ShowAfterVictory(level, [] {})) << "the lobby is about to tell this win";
        EXPECT_TRUE(week.OpenStart());               // also when the game was closed in between: all it needs is in the save
        EXPECT_EQ(At("WinStreakNewUI").FindBelow("CurText")->Get<Label>()->Text(), "1");
        UIManager::Instance().CloseAllWindows();
        // The second win is no longer the one that unlocks the streak, so the victory screen now
        // tells it itself.
        Play(Won);
        EXPECT_TRUE(week.ShowAfterVictory(level, [] {}));
        UIManager::Instance().CloseAllWindows();
    }
}

// The player is asked once, so the question names everything that would be lost. The season asks first.
TEST_F(WinStreakTest, OneWarningNamesEverythingThatWouldBeLost) {
    NPCConfigManager::Instance().InitConfigs();
    GalleryConfigManager::Instance().InitActivityConfigs();
    for (const char* season : {"activities/winstreak", "activities/collect", "activities/collection"}) Publish(season);
    Load();
    for (int i = 0; i < 2; ++i) Play(Won);
    ActivityUtils::PrepareActivity(level);
    level.LevelResult->CurrentSmileCount = 8;
    level.LevelResult->UseSuperCookBoost = true;
    level.LevelResult->CurrentActivityCount[ActivityUtils::GetAvailableActivityType()] = 3;
    // The season's window comes first while the week's streak and the collected items are there;
    // without them the boost streak's own window asks. Pancakes are listed only after a failure,
    // since leaving keeps that streak.
    struct {
        bool weekend, failed;
        const char *window, *also;
    } cases[] = {{true, true, "CollectionWarning", "Also gone: high spirits, pancakes, smiles (8)"},
                 {true, false, "CollectionWarning", "Also gone: smiles (8), all you brought"},
                 {false, true, "WinStreakDisabledWarning", "Also gone: pancakes, smiles (8)"},
                 {false, false, "WinStreakDisabledWarning",
                  "Also gone: smiles (8), all you brought\nYour stack stays."}};
    for (auto [weekend, failed, name, also] : cases) {
        // Nothing puts the record or the items back, so the rows with a weekend have to come
        // before those without.
        if (!weekend) Save().WinStreakNew.Clear();
        if (!weekend) level.LevelResult->CurrentActivityCount.clear();
        EXPECT_TRUE(ActivityUtils::WarnBeforeLeaving(level, {}, {}, failed));
        Node& window = UIManager::Instance().Front()->Owner();
        EXPECT_EQ(window.Name(), name);
        // Comparing the end of the text pins the whole list from "Also gone" onwards: an extra,
        // missing or reordered item fails, while the words before it are free to change.
        EXPECT_TRUE(std::ranges::any_of(window.GetAllBelow<Label>(false), [&](Label* label) { return label->Text().ends_with(also); })) << also;
        ::Fixture::Play(0.6f);
        Pictures(fmt::format("lost-{}{}", name, failed ? "" : "-left"));
        UIManager::Instance().CloseAllWindows();
        EXPECT_EQ(ActivityUtils::WarnBeforeGivingUp(level, {}, {}, failed), weekend) << "here only the week's streak asks";
        UIManager::Instance().CloseAllWindows();
    }
}

// On a Saturday, with both streaks: the player wins, opens the first box, cancels leaving a level, and loses it.
struct WinStreakJourneyTest : PlayerFixture {};

TEST_F(WinStreakJourneyTest, BothStreaksFromTheFirstWinToALoss) {
    SetClocks(monday + 5 * day);
    // The last pair lowers the number of wins from 5 to 2, so that the boost is reached within the
    // three levels played here.
    PublishSeason(folder, "activities/winstreak", {{"[1]", "[]"}, {"[1010]", "[]"}, {"[9]", "[1,2,9]"}, {"Amout\":5", "Amout\":2"}});
    SkipIntroduction();
    QuietLobby();
    GameMain::Start();
    const std::string start = "MainUI/RightBottomUI/StartButton", week = "WinStreakNewUI/__Panel/MainGroup/ButtonGroup/";
    GoOnUntil([&] { return CanTap(start); });
    ClientMgr::Instance().DebugFinishLevel(1020);
    Await([this] {
        FastFrame();
        return WinStreakActivityModel::Instance().IsActivityOpened() && WinStreakNewModel::Instance().IsOpen();
    });
    Play(1.2f);
    Tap(*UIManager::Instance().GetUIWindow("Common/MainUI")->Owner().FindBelow("WinStreakButton"));
    Play(0.6f);
    Pictures("streak-about");
    EXPECT_EQ(std::ssize(At("WinStreakActivityDescription/__Panel/ShowGroup/LevelGroup").Children()), 2) << "a pancake for each win that it takes";
    Tap("WinStreakActivityDescription/__Panel/ConfirmButton");     // which starts a level
    // The ASSERT leaves only this lambda when no level appears; the test itself goes on. The
    // picture is taken in the third level, when two wins are on record.
    auto win = [this] {
        GoOnUntil([] { return Level(); });
        ASSERT_TRUE(Level());
        if (WinStreakNewModel::Instance().WinCount() == 2) Pictures("streak-level");
        WinAtOnce();
    };
    win();
    Until([this] { return CanTap("LevelVictoryUI/__Panel/BottomUI/ContinueButton"); });
    Play(2);
    Pictures("streak-badge");
    Tap("LevelVictoryUI/__Panel/BottomUI/ContinueButton");
    Play(1);
    GoOnUntil([&] { return CanTap(week + "BackButton") || CanTap(start); });
    Play(1);
    Picture("streak-lobby.png");
    Tap(start);
    Play(0.8f);
    Pictures("streak-start");
    // Wins two and three. The third opens the week's first box and is past the two that the boost
    // takes.
    win();
    win();
    Until([this] { return CanTap("LevelVictoryUI/__Panel/BottomUI/ContinueButton"); });
    Tap("LevelVictoryUI/__Panel/BottomUI/ContinueButton");
    Play(2.6f);
    Pictures("streak-box");
    EXPECT_EQ(WinStreakNewModel::Instance().Level(), 1);
    EXPECT_EQ(WinStreakActivityModel::Instance().GetWinLevelContinuousAmount(), 3);
    GoOnUntil([&] { return CanTap(start); });
    Tap(start);
    Play(0.8f);
    Picture("streak-free.png");
    EXPECT_TRUE(At("EnterGameUI/__Panel/Body/PropGroup/Boost/Boost1").FindBelow("FreeGroup")->Active()) << "the streak's boost is free";
    GoOnUntil([] { return Level(); });
    Play(2);
    Pictures("streak-boosts");
    Tap("GameUI/TopGameUI/PauseButton");
    Play(0.5f);
    // A double click where "Stop here" is about to appear: its second half isn't meant for that button.
    Vec2 leave = Screen::Instance().FromNode(At("Pause/__Panel/Ways/ExitButton"), {-65, 0});
    // The first tap opens the warning and the second lands on the same spot eight frames later.
    // Had it pressed the new button, the warning would be gone and the tap on its ExitButton below
    // would fail.
    for (int half = 0; half < 2; ++half) {
        TapAt(leave);
        Frames(8);
    }
    Play(0.5f);
    Tap("WinStreakEnabledWarning/__Panel/BottomGroup/ExitButton");
    Play(0.5f);
    Tap("Exit/__Panel/LeaveButton");
    Play(0.5f);
    Pictures("streak-warning");
    // Backing out here returns to the Exit window, and closing that returns to the level, so
    // nothing has been lost yet.
    Tap(week + "ContinueButton");
    Play(0.5f);
    Tap("Exit/__Panel/CloseButton");
    GoOnUntil([] { return Level(); });
    Restart();                                       // ends the boost streak, but not the week's
    QuietLobby();
    GameMain::Start();
    GoOnUntil([&] { return CanTap(start) && APIManager::Instance().KnowsServerTime(); }, false);   // the week goes by the server's clock
    EXPECT_EQ(WinStreakActivityModel::Instance().GetWinLevelContinuousAmount(), 0);
    EXPECT_EQ(WinStreakNewModel::Instance().WinCount(), 3);
    GoOnUntil([] { return Level(); });
    Lose(true);
    GoOnUntil([] { return Level(); });               // the player declines another chance, and tries again
    EXPECT_EQ(WinStreakNewModel::Instance().WinCount(), 0);
}

}  // namespace
