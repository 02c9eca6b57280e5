// The tournament in the whole game: its endless level, the daily bowls, the ranking and its prizes.
#include "engine/core/Random.h"
#include "engine/data/Worker.h"
#include "engine/ui/WindowClosing.h"
#include "game/activity/challenge/endless/EndlessActivityEnergyModel.h"
#include "game/activity/challenge/endless/EndlessActivityModel.h"
#include "game/activity/challenge/endless/RankingModel.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/config/MapConfigManager.h"
#include "game/downloads/DownloadManager.h"
#include "game/economy/CoinModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/customers/CustomerManager.h"
#include "game/save/StorageChallenges.h"
#include "game/save/StorageManager.h"
#include "game/services/ItemChange.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/world/LevelUtils.h"
#include "game/world/MapDownloadMgr.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/boot/PlayerFixture.h"
#include "tests/game/level/Skill.h"
#include "tests/game/social/SocialFixture.h"

#include <gmock/gmock.h>

#include <future>

namespace {

struct TournamentTest : PlayerFixture {
    static constexpr const char *start = "MainUI/RightBottomUI/StartButton", *home = "EndlessMainUI/__Body/LIst_entrance/Middle/PlayButton",
                                *play = "EndlessStartUI/__Panel/StartUI/PlayButton", *result = "EndlessLevelCompletedUI/__Panel/ExitButton";

    static EndlessActivityModel& Tournament() { return EndlessActivityModel::Instance(); }
    static int FreeGames() { return EndlessActivityEnergyModel::Instance().EnergyNumber(); }

    void SetUp() override {
        PublishSeason(folder, "activities/endless", {{"\"wait\": \"14d\"", "\"wait\": 0"}});
        SkipIntroduction();
        Start();
        ClientMgr::Instance().DebugFinishLevel(2010);
        Await([this] {
            FastFrame();
            return Tournament().IsActivityOpened();
        });
        SetTime(Tournament().StartTime() + 60'000);  // the server's clock stands still
        // At this level the player has already cooked in the second restaurant, so its files exist.
        MapDownloadMgr::Bundles noodles = MapDownloadMgr::MapBundles(2);
        std::ranges::move(MapDownloadMgr::WorldBundles(CommonUtils::GetWorldIdByMapId(2)), std::back_inserter(noodles));
        auto files = MapDownloadMgr::Fetch(noodles);
        Await([&] { return std::ranges::all_of(files, &DownloadInfo::isFinished); });
        for (auto& file : files) ASSERT_EQ(file->result, DownloadResult::Success) << file->fileName;
    }
    void Start() {
        WorldGuideManager::Instance().StopAllGuide();
        QuietLobby({CheckPlace::TheFirstCheck, CheckPlace::CheckSeasonPrize});
        GameMain::Start();
        GoOnUntil([this] { return CanTap(start); });
    }
    // Waits for files and the server, while the game's time goes on.
    void Wait(const std::function<bool()>& reached) {
        Await([&] {
            FastFrame();
            return reached();
        });
    }
    void GoHome() {
        auto button = [] { return UIManager::Instance().GetUIWindow("Common/MainUI")->Owner().FindBelow("EndlessButton"); };
        Until([button] { return button() && CanTap(*button()); });
        Tap(*button());
        Play(0.6f);
        Pictures("noodle-notice");
        Tap("EndlessNotice/__Panel/PlayButton");
        Wait([] { return UIManager::Instance().GetUIWindow("Endless/EndlessMainUI"); });
    }
    void Begin() {
        Until([this] { return CanTap(home); });
        Tap(home);
        Until([this] { return CanTap(play); });
        Play(0.5f);
        Pictures("noodle-start");
        Tap(play);
        Wait([] { return Level(); });
    }
    // Waits until a guest has left, and declines the further chance, which is offered once.
    void GiveUp() {
        Until([this] { return CanTap("ReviveUI/__Panel/CloseButton"); }, 60);
        Play(0.5f);
        Tap("ReviveUI/__Panel/CloseButton");
        Until([this] { return CanTap(result); });
        Play(1.5f);
        Pictures("noodle-result");
    }
    // Waits for a window, and taps a button in it.
    void TapIn(const std::string& window, const char* button) {
        Until([this, path = window + "/" + button] { return CanTap(path); });
        Play(0.5f);
        Pictures("noodle-" + window);
        Tap(window + "/" + button);
    }
};

TEST_F(TournamentTest, FromTheInvitationToThePrize) {
    GoHome();
    TapIn("EndlessLead", "Shade");
    TapIn("EndlessLead", "Shade");
    Until([this] { return CanTap(home); });
    Play(1);
    Pictures("noodle-home");
    EXPECT_EQ(FreeGames(), 3);
    Begin();
    EXPECT_EQ(FreeGames(), 2);
    Random::Instance().Seed(1);                      // a rare unlucky game would not reach the first three places
    int coins = CoinModel::Instance().CoinNumber();
    Cook(true, 30);
    Pictures("noodle-kitchen");
    Cook();
    GiveUp();
    EXPECT_GT(Tournament().LastResult().Score, 600);
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), coins + 100)
        << "the bowls must be booked before they are shown; what guests pay only counts for the ranking";
    Tap(result);
    Wait([this] { return CanTap("EndlessDailyBox/Button"); });
    TapIn("EndlessDailyBox", "Button");
    Wait([this] { return CanTap("RankingList/__Panel/CloseButton"); });
    Play(1);
    Pictures("noodle-ranking");
    Tap("RankingList/__Panel/CloseButton");

    // A day later others have played, too. The tournament ends during a game, and the player still wins something.
    SetTime(Tournament().EndTime() - 60'000);
    Begin();
    Cook(true, 10);
    SetTime(Tournament().EndTime() + 60'000);
    Cook(false);
    GiveUp();
    Tap(result);
    Wait([this] { return CanTap("EndlessMainUI/CloseButton"); });
    Play(1);
    Pictures("noodle-over");
    int diamonds = DiamondModel::Instance().DiamondNumber();
    Tap("EndlessMainUI/CloseButton");
    GoOnUntil([this] { return CanTap(start); });
    Wait([this] { return CanTap("EndlessLead/Lead/Board/OpenButton"); });
    int rank = Tournament().GetMyRankNum();
    EXPECT_LE(rank, 3);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), diamonds + 25 - 5 * rank);
    TapIn("EndlessLead", "Lead/Board/OpenButton");
    TapIn("EndlessAward", "Button");
    TapIn("EndlessShare", "__Panel/CloseButton");
    Restart();
    Start();
    Play(3);
    EXPECT_FALSE(CanTap("EndlessLead/Lead/Board/OpenButton"));
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), diamonds + 25 - 5 * rank) << "the prize must be given only once";
}

TEST_F(TournamentTest, InterruptedGamesAreGivenBack) {
    DiamondModel::Instance().SetDiamondNumber(12);
    EXPECT_TRUE(EndlessActivityEnergyModel::Instance().CostEnergy(2));
    constexpr BoostTypeEnum boost = BoostTypeEnum::E_SuperCook;
    StoreUIModel::Instance().AddBoost(boost, 1, {});
    int boosts = StoreUIModel::Instance().BoostCount(boost);
    auto begin = [&](bool withDiamonds) {
        ASSERT_TRUE(Tournament().Play({boost}, withDiamonds));
        Wait([] { return Level(); });
        EXPECT_EQ(StoreUIModel::Instance().BoostCount(boost), boosts - 1);
    };
    auto kill = [&] {
        Restart();
        Start();
        Wait([] { return Tournament().IsActivityOpened(); });
        Play(1);
        EXPECT_EQ(StoreUIModel::Instance().BoostCount(boost), boosts);
    };
    auto shownGames = [] {                           // its window looks again: the lobby may open before the server says what runs
        Tournament().GiveBackUnplayed();
        return FreeGames();
    };
    ASSERT_TRUE(Tournament().Play({boost}, false));
    Wait([&] { return StoreUIModel::Instance().BoostCount(boost) < boosts; });
    StorageManager::Instance().SaveToLocal();
    kill();                                          // while the kitchen is being loaded
    EXPECT_EQ(shownGames(), 1);

    begin(false);
    EXPECT_EQ(FreeGames(), 0);
    Cook(true, 20);
    constexpr BoostTypeEnum later = BoostTypeEnum::E_DoubleProfit;   // bought once, and chosen in the pause
    StoreUIModel::Instance().AddBoostsFromIpaData(later, 1);
    StoreUIModel::Instance().AddBoost(later, 1, {});
    int before = StoreUIModel::Instance().BoostCount(later);
    Tap("GameUI/TopGameUI/PauseButton");
    Play(0.5f);
    Tap("Pause/__Panel/PropGroup/Boost/Boost2");
    Tap("Pause/__Panel/ContinueButton");
    EXPECT_EQ(StoreUIModel::Instance().BoostCount(later), before - 1);
    StorageManager::Instance().SaveToLocal();
    kill();
    EXPECT_EQ(StoreUIModel::Instance().BoostCount(later), before);
    EXPECT_EQ(shownGames(), 1);

    begin(false);                                    // the player leaves before anybody was served
    Tap("GameUI/TopGameUI/PauseButton");
    Play(0.5f);
    Tap("Pause/__Panel/Ways/ExitButton");
    Play(0.5f);
    Pictures("noodle-quit");
    Tap("EndlessQuit/__Panel/ExitButton");
    Until([this] { return CanTap(result); });
    Play(0.5f);
    Tap(result);
    Wait([this] { return CanTap(home) || CanTap("EndlessLead/Shade"); });
    EXPECT_EQ(FreeGames(), 0);
    EXPECT_EQ(StoreUIModel::Instance().BoostCount(boost), boosts - 1);
    StoreUIModel::Instance().AddBoost(boost, 1, {});

    begin(true);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 7);
    kill();
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 12);
    ASSERT_TRUE(Tournament().Play({}, false));       // the player hasn't agreed to pay
    Wait([this] { return CanTap(home) || CanTap("EndlessLead/Shade"); });
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 12);
}

TEST_F(TournamentTest, ClosingTheGameCountsTheScore) {
    EndlessActivityEnergyModel::Instance().AddEnergy(2);
    int games = FreeGames(), score = 0;
    auto begin = [&] {
        ASSERT_TRUE(Tournament().Play({}, false));
        Wait([] { return Level(); });
        Level()->LevelResult->CurrentScore = score += 100;
    };
    auto end = [&](const char* how) {
        Restart();
        Start();
        Wait([] { return Tournament().IsActivityOpened(); });
        EXPECT_EQ(Tournament().GetOneDayMaxScore(), score) << how;
        EXPECT_EQ(FreeGames(), --games) << how;
    };
    begin();
    EXPECT_FALSE(WindowClosing::Instance().Ask());
    Play(0.5f);
    Tap("EndlessQuit/__Panel/ExitButton");
    Play(0.5f);
    end("the player says that they leave");

    begin();
    EXPECT_FALSE(WindowClosing::Instance().Ask());
    Play(0.5f);
    EXPECT_TRUE(WindowClosing::Instance().Ask());
    end("the player closes the game a second time");

    begin();
    Engine::Current().Pause(true);
    EXPECT_TRUE(WindowClosing::Instance().Ask());
    end("the game is minimised");

    begin();
    UIManager::Instance().OpenWindow("Common/Set", UIWindowType::PopupTip);
    Frames(2);
    Engine::Current().Pause(true);
    EXPECT_TRUE(WindowClosing::Instance().Ask());
    end("the game is minimised while a window covers the kitchen");

    begin();
    Cook(false);
    Until([this] { return CanTap("ReviveUI/__Panel/CloseButton"); }, 60);
    EXPECT_TRUE(WindowClosing::Instance().Ask());
    end("a guest has left, and another chance is offered");
}

TEST_F(TournamentTest, ASlowlyLoadedKitchenStillOpens) {
    ASSERT_TRUE(Tournament().Play({}, false));
    Wait([] { return Level(); });
    MapConfigManager::Instance().InitConfigs();
    std::promise<void> end;
    Worker::Instance().Add([read = end.get_future().share()] { read.wait(); });   // a busy machine, or a slow disk
    ASSERT_TRUE(Tournament().Play({}, false));
    Play(40);
    EXPECT_EQ(SceneFsm::Instance().GetCurrSceneType(), SceneType::Loading);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/Notice")) << "no failure may be reported";
    end.set_value();
    Wait([] { return Level(); });
}

// To measure how far players get: TRIES=200 PLAYER=average, as in Skill.h
TEST_F(TournamentTest, AnAverageGameFillsABowl) {
    int tries = std::stoi(Setting("TRIES", "1"));
    std::vector<int> scores;
    float minutes = 0;
    for (int seed = 1; seed <= tries; ++seed) {
        EndlessActivityEnergyModel::Instance().AddEnergy(1);
        ASSERT_TRUE(Tournament().Play({}, false));
        Wait([] { return Level(); });
        ASSERT_TRUE(Level()) << seed << VisibleCanvases();
        Random::Instance().Seed(static_cast<uint64_t>(seed));
        RobotController player(*Level());
        ApplySkill(player);
        player.Running = true;
        std::shared_ptr<LevelResult> result = Level()->LevelResult;
        for (; Level(); minutes += 1 / 1800.0f) {
            player.Tick(1 / 30.0f);
            Frames(1, 1 / 30.0f);
        }
        scores.push_back(result->CurrentScore);
    }
    std::ranges::sort(scores);
    auto part = [&scores](size_t percent) { return scores[scores.size() * percent / 100]; };
    auto reach = [&scores](int goal) { return std::ranges::count_if(scores, [goal](int score) { return score >= goal; }); };
    if (tries > 1)
        fmt::print("{} games of {:.1f} minutes: 10 % {}, half {}, 90 % {}; to 150 {}, 350 {}, 600 {}\n", tries,
                   minutes / static_cast<float>(tries), part(10), part(50), part(90), reach(150), reach(350), reach(600));
    EXPECT_GT(part(50), 150);
}

// ---- Friends, and a faulty server

struct FriendsRankingTest : SocialFixture {
    void SetUp() override {
        DollConfigManager::Instance().InitConfig();
        PublishSeason(folder, "activities/endless", {{"\"wait\": \"14d\"", "\"wait\": 0"}});
        AccountManager::Instance().Clear();
        ConfigurationController::Instance().UseServer(tournamentServer.Address(), "test");
        tournamentServer.SetTime(static_cast<uint64_t>(Clock::Instance().UtcNow()));
        ASSERT_TRUE(LogIn());
        PlayerSave().MaxLevel = 2010;
        SceneFsm::Instance().ClientInited = true;
        ActivityModel::Instance().RequestActivityInfosFromServer();
        Await([] { return ClientMgr::Instance().InitFromServer; });
        AdvanceDays(5);
    }
    void AdvanceDays(int days) {
        int64_t now = Clock::Instance().UtcNow() + days * 24LL * 3600 * 1000;
        tournamentServer.SetTime(static_cast<uint64_t>(now));
        Clock::Instance().SetUtc(now);
        bool answered = false;
        APIManager::Instance().HeartBeat([&answered] { answered = true; });
        Await([&answered] { return answered; });
    }
    GameServer tournamentServer{{.secret = "test", .seasons = folder + "/seasons", .people = people, .accounts = folder + "/social.json"}};
};

TEST_F(FriendsRankingTest, SignedInPlayersSeeTheirFriends) {
    SignIn();
    FetchFriends();
    const std::string& id = EndlessActivityModel::Instance().ActivityId();
    RankingModel& model = RankingModel::Instance();
    bool sent = false;
    model.CommitRankScore(id, 700, [&](bool success) { sent = success; });
    Await([&] { return sent; });
    AwaitEvent<RankingChangedEvent>([&] { model.RequestActivityRankingListFromServer(id, {}); });
    ASSERT_TRUE(model.Find(id)->Me);
    EXPECT_EQ(model.Find(id)->Best.size(), 100u);
    ASSERT_TRUE(UIManager::Instance().OpenWindow("Tournament/RankingList", UIWindowType::PopupTip));
    Play(1);
    Pictures("noodle-places");
    Tap("RankingList/__Panel/Tabs/FriendsTab");
    auto faces = [this] {
        std::map<std::string, SpriteRef> faces;      // by name
        for (Node* row : At("RankingList/__Panel/RankContent/Content").Children())
            if (row->Active()) faces[row->Find("Text")->Get<Label>()->Text()] = row->Find("Avatar/Icon")->Get<Image>()->Sprite();
        return faces;
    };
    using testing::Key;
    auto all = testing::ElementsAre(Key("Chef"), Key("Kenji Spoon"), Key("Mia Honey"), Key("Omar Waffle"), Key("Rosa Basil"));
    Await([&] { return testing::Matches(all)(faces()); });
    Play(1);
    Pictures("noodle-friends");
    std::set<SpriteRef> heads;
    for (auto& [name, face] : faces()) heads.insert(face);
    EXPECT_EQ(heads.size(), 5u) << "everybody should have a face of their own";
}

// The ranking may be known from an earlier visit, and the players' looks not.
TEST_F(FriendsRankingTest, TheBestThreeAppearWithTheirOwnLooks) {
    const std::string& id = EndlessActivityModel::Instance().ActivityId();
    AwaitEvent<RankingChangedEvent>([&] { RankingModel::Instance().RequestActivityRankingListFromServer(id, {}); });
    ASSERT_TRUE(UIManager::Instance().OpenWindow("Endless/EndlessMainUI", UIWindowType::Fixed));
    Node& podium = At("EndlessMainUI/__Body/LIst_entrance/ListBg/Podium");
    const char* places[] = {"First", "Second", "Third"};
    for (const char* place : places) EXPECT_FALSE(podium.Find(place)->Active()) << place;
    Await([&] { return std::ranges::all_of(places, [&](const char* place) { return podium.Find(place)->Active(); }); });
}

// The player signs in to an account that has another player number, and keeps the save of this device.
TEST_F(FriendsRankingTest, TheBestScoreMovesToAnotherAccount) {
    EndlessActivityModel& tournament = EndlessActivityModel::Instance();
    tournament.GetStorageActivityData().MaxScoreDetail.Set(std::to_string(tournament.GetDayNum()), 2000);
    auto ranked = [&] {
        bool sent = false;
        tournament.CommitLocalBestScore([&](bool success) { sent = success; });
        Await([&] { return sent; });
        AwaitEvent<RankingChangedEvent>([&] { RankingModel::Instance().RequestActivityRankingListFromServer(tournament.ActivityId(), {}); });
        const RankingModel::Ranking& ranking = *RankingModel::Instance().Find(tournament.ActivityId());
        return ranking.Me ? ranking.Me->Score : 0;
    };
    EXPECT_EQ(ranked(), 2000);
    tournament.OpenDailyBoxes();
    uint64_t before = CurrentPlayerId();
    tournamentServer.Change([](Stores& stores) { stores.Of<Player>().Add().facebookId = "1001"; });
    SignIn();
    ASSERT_NE(CurrentPlayerId(), before);
    EXPECT_FALSE(tournament.TakeOpenedBoxes().empty()) << "the player hasn't seen them yet";
    EXPECT_EQ(ranked(), 2000);
}

TEST_F(FriendsRankingTest, ThePrizeComesOnceDespiteServerFaults) {
    AllowLog(testing::_);
    EndlessActivityModel& tournament = EndlessActivityModel::Instance();
    StorageCookEndlessActivity& record = tournament.GetStorageActivityData();
    record.MaxScoreDetail.Set("3", 2000);            // that score never reached the server
    AdvanceDays(4);
    tournament.UpdateState();
    const Fault faults[] = {{.error = 16},  {.status = 500},
                            {.lost = true}, {.empty = true},
                            {.cut = 3},     {.instead = "HTTP/1.1 200 OK\r\nContent-Length: 4\r\n\r\n\x0a\xff\xff\xff"}};
    for (const Fault& fault : faults)
        for (const char* request : {"POST /api/leaderboard", "GET /api/leaderboard"}) {
            SCOPED_TRACE(fmt::format("{}, {}", &fault - faults, request));
            record.IsGetFinalReward = false;
            int before = Diamonds();
            tournamentServer.Fail(request, fault);
            std::optional<EndlessActivityModel::Prize> prize;
            Await([&] {
                Frames();                            // a new login waits for a while
                tournament.RequestRankingListReward();
                if (!prize) prize = tournament.TakePrize();
                return prize.has_value();
            });
            EXPECT_EQ(prize->Rank, 1);
            EXPECT_EQ(Diamonds(), before + 20);
            tournament.RequestRankingListReward();
            Frames(5);
            EXPECT_FALSE(tournament.TakePrize());
            EXPECT_EQ(Diamonds(), before + 20);
        }
}

}  // namespace
