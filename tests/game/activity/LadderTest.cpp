// The way up Mount Sundae: what counts as a loss, what it costs, and what it brings; then in the whole game.
#include "engine/draw/Image.h"
#include "engine/ui/Label.h"
#include "game/activity/challenge/no_die/NoDieChallengeActivityModel.h"
#include "game/activity/challenge/no_die/NoDieChallengeEnergyModel.h"
#include "game/activity/challenge/no_die/NoDieChallengeWindows.h"
#include "game/config/WorldConfigManager.h"
#include "game/economy/Presents.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/services/ItemChange.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

NoDieChallengeEnergyModel& Cherries() { return NoDieChallengeEnergyModel::Instance(); }

struct LadderTest : SeasonFixture {
    enum Event { Won, Lost, Left, Killed };

    void SetUp() override {
        SeasonFixture::SetUp();
        WorldConfigManager::InitConfigs();
        Save().MaxLevel = 3010;
        level.CopyConfig = std::make_shared<CopyConfig>();
        Publish("activities/ladder", {{"\"wait\"", "\"later\""}});
        Load();
        ASSERT_TRUE(Ladder().IsActivityOpened());
    }
    // Plays the next level, with the same calls as the game.
    void Play(Event event) {
        level.ActivityType = Ladder().ActivityType();
        level.ActivityLevelId = Ladder().GetRecommendLevelId();
        level.LevelResult = std::make_shared<LevelResult>(level);
        ASSERT_TRUE(Ladder().Pay(level));
        if (event == Won) {
            Ladder().GiveBack(level);
            Ladder().OnGameWin(level);
        } else if (event != Killed) {
            ActivityUtils::OnLevelLost(level, event != Lost);
        }
    }
    LevelCollection level;
};

TEST_F(LadderTest, ALevelThatIsNotWonLeadsBackToTheCamp) {
    struct {
        std::vector<Event> events;
        int next, flag, cherries, cups;
    } cases[] = {{{}, 1, 1, 5, 0},
                 {{Won, Won, Won, Won}, 5, 1, 5, 0},
                 {{Left}, 1, 1, 4, 0},
                 {{Won, Won, Killed}, 1, 1, 3, 0},
                 {{Won, Won, Won, Won, Won}, 6, 6, 3, 1},
                 {{Won, Won, Lost}, 6, 6, 2, 1},
                 {{Won, Won, Won, Won, Lost, Won, Won, Won, Won, Won}, 11, 11, 1, 2},
                 {{Won, Won, Won, Won, Won, Won, Won, Won, Won, Won}, 0, 1, 1, 4}};
    for (auto& [events, next, flag, cherries, cups] : cases) {
        for (Event event : events) Play(event);
        EXPECT_EQ(Ladder().GetRecommendLevelId(), next);
        EXPECT_EQ(Ladder().GetFlagDotIndex(), flag);
        EXPECT_EQ(Cherries().EnergyNumber(), cherries);
        int had = 0;
        for (int block = 1; block <= 4; ++block) had += Ladder().EggStateOf(block) == ChallengeEggState::Opened;
        EXPECT_EQ(had, cups);
    }
    EXPECT_GT(Cherries().EnergyUnlimitedLeftTime(), 0) << "the third cup has half an hour of energy in it";
}

TEST_F(LadderTest, ASeasonMayEndBelowTheSummit) {
    NoDieChallengeConfigManager::Instance().ChallengeActivityConfigs.front().LevelAmount = 12;
    for (int id = 1; id <= 12; ++id) {
        EXPECT_EQ(Ladder().GetRecommendLevelId(), id);
        Play(Won);
    }
    EXPECT_EQ(Ladder().GetRecommendLevelId(), 0);
    EXPECT_EQ(Ladder().EggStateOf(2), ChallengeEggState::Opened);
    EXPECT_FALSE(Ladder().EggOf(3)) << "its block isn't complete";
}

TEST_F(LadderTest, OnlyTheNextLevelCanBePlayed) {
    Play(Won);
    for (int id : {1, 3, 20}) {                      // as if chosen on a map that was opened before
        level.ActivityLevelId = id;
        EXPECT_FALSE(Ladder().Pay(level)) << id;
    }
}

TEST_F(LadderTest, TriesAreCountedForEachLevel) {
    for (int tries : {1, 2, 3}) EXPECT_EQ(Ladder().CountTry(1), tries);
    EXPECT_EQ(Ladder().CountTry(2), 1);
}

TEST_F(LadderTest, CherriesRefillWithTime) {
    constexpr int64_t minute = 60'000;
    Play(Lost);
    Play(Lost);
    struct {
        int64_t after;
        int cherries;
        int64_t next;
    } cases[] = {{0, 3, 20 * minute}, {19 * minute, 3, minute}, {25 * minute, 4, 15 * minute}, {39 * minute, 4, minute}, {day, 5, 0}};
    for (auto [after, cherries, next] : cases) {
        SetTime(noon + after);
        EXPECT_EQ(Cherries().EnergyNumber(), cherries) << after;
        EXPECT_EQ(Cherries().LeftAutoAddEnergyTime(), next) << after;
    }
    for (int i = 0; i < 5; ++i) Play(Lost);
    EXPECT_TRUE(Cherries().IsEnergyEmpty());
    EXPECT_FALSE(Cherries().CostEnergy(1, {}));
    Cherries().SetEnergyUnlimitedTime(minute);
    EXPECT_TRUE(Cherries().CostEnergy(1, {}));
    EXPECT_FALSE(Cherries().IsEnergyEmpty());
}

// ---- In the whole game

struct LadderJourneyTest : PlayerFixture {
    const std::string start = "MainUI/RightBottomUI/StartButton", play = "NoDieChallengeStartUI/__Panel/Body/PlayButton",
                      onwards = "NoDieChallengeLevelCompletedUI/__Panel/PlayButton", collect = "NoDieChallengeReward_1/Button";

    void SetUp() override {
        SetClocks(noon);
        PublishSeason(folder, "activities/ladder", {{"\"wait\"", "\"later\""}, {"\"PlayerMinLevel\":3005", "\"PlayerMinLevel\":1007"}});
        SkipIntroduction(1007);
        Start();
    }
    void Start() {
        WorldGuideManager::Instance().StopAllGuide();
        QuietLobby({CheckPlace::CheckAutoOpenChallenge});
        GameMain::Start();
        GoOnUntil([this] { return CanTap(start); });
        Await([this] {
            FastFrame();
            return Ladder().IsActivityOpened() && Button();
        });
    }
    static Node* Button() { return InLobby("NoDieChallengeButton"); }
    // Waits in real time, since scenes are loaded in the background. Taps nothing, since that could lead back.
    void Until(const std::function<bool()>& reached) {
        Await([&] {
            FastFrame();
            return reached();
        });
    }
    void GoToTheMountain() {
        const std::string notice = "NoDieChallengeNotice/__Panel/PlayButton";    // which may have opened by itself
        Until([&] { return CanTap(notice) || (Button() && CanTap(*Button())); });
        if (!CanTap(notice)) Tap(*Button());
        Until([&] {
            if (CanTap(notice)) Tap(notice);         // it may have opened just at the tap
            return CanTap(play);
        });
    }
    void Begin() {
        Until([this] { return CanTap(play); });
        Play(0.5f);
        Tap(play);
        Until([] { return Level(); });
        ASSERT_TRUE(Level());
    }
    void Win() {
        Begin();
        WinAtOnce();
        Until([this] { return CanTap(onwards); });
        Play(1.6f);
    }
};

TEST_F(LadderJourneyTest, FromTheLobbyToTheFirstCupAndBack) {
    int before = ClientMgr::Instance().GetCurrLevelIdInCurMap();
    GoToTheMountain();
    const Node& goals = At("NoDieChallengeStartUI/__Panel/Body/Target");
    int count = goals.ChildCount();
    NoDieChallengeWindows::OpenStart(1);             // as if the player had tapped the level just as this opened by itself
    EXPECT_EQ(goals.ChildCount(), count);
    Play(0.6f);
    Pictures("ladder-start");
    Save().BoostsData.Clear();                       // boosts aren't sold here
    EventDispatcher::Raise(RefreshBoostStoreEvent{});
    Frames(2);
    Tap("NoDieChallengeStartUI/__Panel/Body/MiddleBG/Boost/Boost1");
    std::vector<std::string> words;
    for (Label* each : At("CommonTextUI").GetAllBelow<Label>()) words.push_back(each->Text());
    EXPECT_THAT(words, testing::Contains(testing::HasSubstr("none of these")));
    Play(0.3f);
    Picture("ladder-none.png");
    Tap("NoDieChallengeStartUI/__Panel/CloseButton");
    Play(0.6f);
    Pictures("ladder-map");
    Tap("NoDieChallengeWorld/__Body/MapLevel/Viewport/Content/Fg/RenderNode/Dot1/NoDieChallengeDot");
    Win();
    Pictures("ladder-won");
    Tap(onwards);
    Until([this] { return CanTap(play); });
    EXPECT_EQ(At("NoDieChallengeStartUI/__Panel/Body/Target/StartTarget/IconImage").Get<Image>()->SpriteName(), Ladder().GoalIcon())
        << "the goal must have the same icon as in the level";
    Win();
    Tap(onwards);

    Begin();                                         // the player cancels leaving once, and then leaves
    Level()->LevelResult->UseSuperCookBoost = true;
    Tap("GameUI/TopGameUI/PauseButton");
    Play(0.5f);
    Tap("Pause/__Panel/Ways/ExitButton");
    Play(0.5f);
    Pictures("ladder-quit");
    EXPECT_THAT(At("NoDieChallengeQuit/__Panel/Text").Get<Label>()->Text(), testing::EndsWith("all you brought"));
    Tap("NoDieChallengeQuit/__Panel/BottomGroup/ContinueButton");
    Play(0.5f);
    Tap("GameUI/TopGameUI/PauseButton");
    Play(0.5f);
    Tap("Pause/__Panel/Ways/ExitButton");
    Play(0.5f);
    Tap("NoDieChallengeQuit/__Panel/BottomGroup/ExitButton");
    Until([] { return UIManager::Instance().GetUIWindow("NoDieChallenge/NoDieChallengeWorld"); });
    EXPECT_EQ(Ladder().GetRecommendLevelId(), 1);
    EXPECT_EQ(Cherries().EnergyNumber(), 4);
    Play(1);
    Tap("NoDieChallengeWorld/__Body/MapLevel/Viewport/Content/Fg/RenderNode/Dot1/NoDieChallengeDot");

    for (int id = 1; id < 5; ++id) {
        Win();
        Tap(onwards);
    }
    Restart();                                       // before the fifth level
    Start();
    GoToTheMountain();
    EXPECT_EQ(Ladder().GetRecommendLevelId(), 5);
    Begin();
    SetTime(noon + 7 * day);                         // the season ends during the level
    Play(0.5f);
    WinAtOnce();
    Until([this] { return CanTap(onwards); });
    EXPECT_EQ(Ladder().EggStateOf(1), ChallengeEggState::Opened) << "the player must get what was won";
    Play(1.6f);
    Tap(onwards);
    Play(0.5f);
    Pictures("ladder-cup");
    Until([this] { return CanTap(collect); });
    Picture("ladder-cup-open.png");
    Tap(collect);
    const std::string ok = "NoDieChallengeOver/__Panel/OKButton";
    Until([&] { return CanTap(ok); });
    Play(0.5f);
    Pictures("ladder-melted");
    Tap(ok);
    GoOnUntil([this] { return CanTap(start); });
    EXPECT_EQ(ClientMgr::Instance().GetCurrLevelIdInCurMap(), before);
    EXPECT_FALSE(Button());
}

TEST_F(LadderJourneyTest, ThePiggyBankWaitsForTheResult) {
    PublishSeason(folder, "activities/piggybank", {{"\"UnlockLevel\":1012", "\"UnlockLevel\":1007"}});
    LoadSeasons();
    GoToTheMountain();
    Win();
    Tap(onwards);
    Until([] { return UIManager::Instance().GetUIWindow("PiggyBank/PiggyBankRewardAni"); });
    Presents::Show(RewardList{{DiamondReward, 5}});  // it came while the player was cooking
    Play(8);
    Tap("CommonGetRewardNew/Button");
    Until([this] { return CanTap(play); });
}

// The notice lies over the kitchen of the level that the player has left.
TEST_F(LadderJourneyTest, LeavingALevelAfterTheSeasonLeadsToTheLobby) {
    GoToTheMountain();
    Begin();
    SetTime(noon + 7 * day);
    Play(0.5f);
    Tap("GameUI/TopGameUI/PauseButton");
    Play(0.5f);
    Tap("Pause/__Panel/Ways/ExitButton");
    Play(0.5f);
    Tap("NoDieChallengeQuit/__Panel/BottomGroup/ExitButton");
    const std::string ok = "NoDieChallengeOver/__Panel/OKButton";
    Until([&] { return CanTap(ok); });
    Play(120);                                       // if the level still ran, it would be lost once more in this time
    ASSERT_TRUE(CanTap(ok));
    Tap(ok);
    GoOnUntil([this] { return CanTap(start); });
}

TEST_F(LadderJourneyTest, TheLastLevelLeadsToTheSummit) {
    Ladder().ForceGotoLevel(19);
    GoToTheMountain();
    int gems = DiamondModel::Instance().DiamondNumber();
    Win();
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), gems + 15);
    Tap(onwards);
    const std::string largest = "NoDieChallengeReward_4/Button";
    Until([&] { return CanTap(largest); });
    Tap(largest);
    const std::string ok = "NoDieChallengeOver/__Panel/OKButton";
    Until([&] { return CanTap(ok); });
    Play(0.5f);
    Pictures("ladder-summit");
    Tap(ok);
    Play(0.5f);
    Pictures("ladder-top");
    Input::Instance().Back();
    GoOnUntil([this] { return CanTap(start); });
    EXPECT_TRUE(Button()) << "the player may come back for the view";
    SetTime(noon + day);
    CheckSteps::Run(CheckPlace::CheckAutoOpenChallenge);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("NoDieChallenge/NoDieChallengeNotice")) << "not until the game begins again";
}

TEST_F(LadderJourneyTest, LostLevelsCostCherries) {
    const std::string next = "NoDieChallengeWorld/__Body/MapLevel/Viewport/Content/Fg/RenderNode/Dot1/NoDieChallengeDot";
    GoToTheMountain();
    Begin();
    Restart();                                       // quitting the game during a level loses it, too
    Start();
    GoToTheMountain();
    Begin();
    EXPECT_EQ(Cherries().EnergyNumber(), 3);
    Lose(true);
    Until([this] { return CanTap("ReviveUI/__Panel/CloseButton"); });
    Play(0.5f);
    Tap("ReviveUI/__Panel/CloseButton");
    Until([this] { return CanTap("NoDieChallengeLevelFailedUI/__Panel/ExitButton"); });
    Play(1.5f);
    Pictures("ladder-lost");
    EXPECT_EQ(Cherries().EnergyNumber(), 3);
    Tap("NoDieChallengeLevelFailedUI/__Panel/ExitButton");
    Until([&] { return CanTap(next); });
    Play(1);
    EXPECT_FALSE(CanTap(play)) << "the next try must not begin by itself";

    ASSERT_TRUE(Cherries().CostEnergy(3, {}));
    Tap(next);
    Play(0.5f);
    Tap(play);
    Play(0.5f);
    Pictures("ladder-cherries");
    Tap("NoDieChallengeBuyEnergy/__Panel/ButtonGroup/btn3Button");
    Play(0.5f);
    EXPECT_EQ(Cherries().EnergyNumber(), 5);
    Begin();
    Tap("GameUI/TopGameUI/PauseButton");
    Play(0.5f);
    Tap("Pause/__Panel/Ways/ExitButton");
    Play(0.5f);
    Tap("NoDieChallengeQuit/__Panel/BottomGroup/ExitButton");
    Until([&] { return CanTap(next); });
    EXPECT_EQ(Cherries().EnergyNumber(), 4);
    Play(1);
    Input::Instance().Back();
    GoOnUntil([this] { return CanTap(start); });

    GoToTheMountain();
    SetTime(noon + 7 * day);                         // the mountain melts while the player is on it
    const std::string ok = "NoDieChallengeOver/__Panel/OKButton";
    Until([&] { return CanTap(ok); });
    EXPECT_FALSE(CanTap(play));
    Tap(ok);
    GoOnUntil([this] { return CanTap(start); });
}

}  // namespace
