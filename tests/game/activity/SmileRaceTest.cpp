// The race for smiles: its boxes, the player's rivals, and its prize; then in the whole game.
#include "engine/ui/ScrollView.h"
#include "game/activity/challenge/collect/CollectChallengeWindows.h"
#include "game/activity/challenge/collect/CollectionRankActivityModel.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/level/events/ActivityUtils.h"
#include "game/save/StorageChallenges.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

struct SmileRaceTest : SeasonFixture {
    static constexpr int64_t hour = 60 * 60 * 1000;

    void Begin() {
        Save().MaxLevel = 1030;
        Load();
        ASSERT_TRUE(Race().IsActivityOpened());
    }
    int ScoreOf(int user) const {
        auto ranks = Race().GetRankList();
        auto who = std::ranges::find(ranks, user, &CollectionRankActivityModel::RankData::UserId);
        return who == ranks.end() ? -1 : who->Score;
    }
};

TEST_F(SmileRaceTest, EnoughSmilesOpenABox) {
    Publish("activities/collect", {{"\"wait\"", "\"later\""}});
    Begin();
    struct {
        int smiles, score, task, towards;
        size_t boxes;
    } cases[] = {{0, 0, 1, 0, 0},     {-3, 0, 1, 0, 0},     {14, 14, 1, 14, 0}, {20, 34, 2, 0, 1},
                 {85, 119, 2, 85, 0}, {201, 320, 3, 0, 1},  {9, 329, 3, 9, 0}};
    for (auto [smiles, score, task, towards, boxes] : cases) {
        Race().AddScore(smiles);
        EXPECT_EQ(Race().GetScore(), score);
        EXPECT_EQ(Race().GetCurrentTaskId(), task);
        EXPECT_EQ(Race().GetCurrentTaskProgress(), towards);
        EXPECT_EQ(Race().TakeOpenedBoxes().size(), boxes);
    }
    EXPECT_EQ(Save().VavorevBill.GetValue(), 3) << "from the second box";
}

// One rival begins with 7 smiles and gets 20 in some hours, 50 a day at most. Five others never get any, and there are names for only two
// of them.
constexpr const char* others = R"({"type":"OPS_EVENT_TYPE_COLLECTION_RANK","run":172800,"reward":86400,"config":{
    "activityconfig":[{"CollectionType":1,"QuestNum":"9","QuestReward":"101,1","RankReward1":"101,15","RankReward2":"101,10"}],
    "robot":[{"Firstname":"Ole"},{"Firstname":"Ada"},{"Firstname":"Pip"}],
    "robotbehavior":[{"Id":1,"Number":1,"Max":50,"Default":"7,7","Time0":"20,20","Time13":"20,20","Time14":"20,20","Time15":"20,20","Time16":"20,20"},
                     {"Id":2,"Number":5,"Max":50,"Default":"","Time1":"-9,0","Time2":"5"}]}})";

TEST_F(SmileRaceTest, RivalsCollectByTheClockAndThePrizeIsPaidOnce) {
    Files::MakeFolders(folder + "/seasons/activities");
    Files::Replace(folder + "/seasons/activities/others.json", others);
    Begin();                                         // at 12:26
    ASSERT_EQ(Race().GetRankList().size(), 4u);
    int busy = Race().GetRankList().front().UserId;
    struct {
        int64_t after;
        int score;
    } cases[] = {{0, 7}, {hour / 2, 7}, {hour, 27}, {hour, 27}, {2 * hour, 47}, {3 * hour, 57}, {9 * hour, 57}, {12 * hour, 77}};
    for (auto [after, score] : cases) {
        SetTime(noon + after);
        EXPECT_EQ(ScoreOf(busy), score) << after / hour;
    }
    EXPECT_EQ(Race().GetMyRank(), 2) << "the player must be ahead of rivals with the same score";
    Race().AddScore(120);
    EXPECT_EQ(Race().GetMyRank(), 1);
    EXPECT_FALSE(Race().SettleRank());

    int gems = DiamondModel::Instance().DiamondNumber();
    SetTime(noon + 2 * day + hour);
    Race().AddScore(500);
    EXPECT_EQ(ScoreOf(busy), 7 + 50 + 50 + 20) << "nobody may get any after the end";
    EXPECT_EQ(Race().GetScore(), 120);
    auto prize = Race().SettleRank();
    ASSERT_TRUE(prize);
    EXPECT_EQ(prize->rank, 2);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), gems + 10);
    EXPECT_FALSE(Race().SettleRank());
}

TEST_F(SmileRaceTest, TheRaceMayEndUnderItsWindow) {
    Publish("activities/collect", {{"\"wait\"", "\"later\""}});
    Begin();
    DollConfigManager::InitConfig();                 // for the rivals' portraits
    Race().AddScore(34);
    CollectChallengeWindows::OpenRanking();
    SetTime(Race().EndTime() + 1000);
    Play(3);
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("CollectChallenge/CollectChallengeReward")) << "the last box must be shown first";
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("CollectChallenge/CollectChallengeLead"));
    UIManager::Instance().CloseWindow("CollectChallenge/CollectChallengeReward");
    Play(3);
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("CollectChallenge/CollectChallengeLead"));
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("CollectChallenge/CollectChallengeLeaderboard"));
}

TEST_F(SmileRaceTest, AnUnseenBoxIsShownAfterTheEnd) {
    Publish("activities/collect", {{"\"wait\"", "\"later\""}});
    Begin();
    Race().AddScore(34);
    SetTime(Race().EndTime() + 1000);
    CheckSteps::Run(CheckPlace::CheckSeasonPrize);
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("CollectChallenge/CollectChallengeReward"));
}

TEST_F(SmileRaceTest, SmilesCountIfTheRaceEndsDuringTheLevel) {
    Publish("activities/collect", {{"\"wait\"", "\"later\""}});
    Begin();
    LevelCollection level;
    level.LevelId = 1015;
    level.CopyConfig = std::make_shared<CopyConfig>();
    level.LevelResult = std::make_shared<LevelResult>(level);
    level.LevelResult->CurrentSmileCount = 34;
    SetTime(Race().EndTime() + 1000);
    ActivityUtils::SaveResult(level);
    EXPECT_EQ(Race().GetScore(), 34);
}

// ---- In the whole game

struct SmileRaceJourneyTest : PlayerFixture {
    const std::string start = "MainUI/RightBottomUI/StartButton", ranking = "CollectChallengeLeaderboard/__Panel/";

    static Node* Button() { return InLobby("CollectChallengeButton"); }
    void Start(bool opened) {
        GameMain::Start();
        GoOnUntil([this] { return CanTap(start); });
        Await([this, opened] {
            FastFrame();
            return Race().IsActivityOpened() == opened && Race().IsShown();
        });
    }
};

TEST_F(SmileRaceJourneyTest, FromTheFirstSmileToThePrize) {
    SetClocks(noon);
    PublishSeason(folder, "activities/collect", {{"\"wait\"", "\"later\""}, {"30#90", "3#90"}});
    SkipIntroduction(1030);
    QuietLobby();
    Start(true);
    CollectChallengeWindows::Explain();
    Play(0.6f);
    Pictures("smiles-notice");
    Tap("CollectChallengeNotice/__Panel/OKButton");
    GoOnUntil([this] { return CanTap(start); });
    Tap(start);
    GoOnUntil([] { return Level(); });
    Cook(true, 40);
    Pictures("smiles-level");
    EXPECT_NE(Level()->GameUICtr->CollectionRankCount->Text(), "0") << "smiles should be counted while the player cooks";
    Tap("GameUI/TopGameUI/PauseButton");
    Play(0.5f);
    Tap("Pause/__Panel/Ways/ExitButton");
    Play(0.5f);
    Pictures("smiles-warning");
    Tap("CollectChallengeWarning/__Panel/BottomGroup/ContinueButton");
    GoOnUntil([] { return Level(); });
    int smiles = Level()->LevelResult->CurrentSmileCount;
    ASSERT_GT(smiles, 2);
    WinAtOnce();
    EXPECT_EQ(Race().GetScore(), smiles);
    GoOnUntil([this] { return CanTap(start); });
    Play(1.8f);
    Picture("smiles-lobby.png");
    Tap(*Button());                                  // a box is waiting there
    Play(1);
    Pictures("smiles-box");
    Until([this] { return CanTap("CollectChallengeReward/Button"); });
    Tap("CollectChallengeReward/Button");
    Play(3);                                         // until the reward is counted
    Pictures("smiles-ranking");
    Node& own = At(ranking + "Pinned/CollectChallengeLeaderboardOwnItem");
    EXPECT_FALSE(own.Active());
    At(ranking + "LeaderboardGroup").Get<ScrollView>()->SetVertical(1);
    Play(0.5f);
    Pictures("smiles-first");
    EXPECT_TRUE(own.Active()) << "the player's own place must stay in sight";
    SetTime(noon + 3 * day);
    Race().AddScore(5000);

    Restart();
    server.SetTime(noon + 8 * day);                  // the player comes back when the race is over
    Clock::Instance().SetUtc(noon + 8 * day);
    QuietLobby();
    Start(false);
    ASSERT_TRUE(CollectChallengeWindows::ShowPrize());
    Play(0.6f);
    Pictures("smiles-end");
    Tap("CollectChallengeLead/Lead/Board/OpenButton");
    Play(0.8f);
    Pictures("smiles-prize");
    Until([this] { return CanTap("CollectChallengeFinalReward/Button"); });
    Tap("CollectChallengeFinalReward/Button");
    GoOnUntil([this] { return CanTap(start); });
    EXPECT_FALSE(CollectChallengeWindows::ShowPrize());
    EXPECT_FALSE(Button());
}

}  // namespace
