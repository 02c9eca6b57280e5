// The bells in the whole game: their street, their levels in borrowed kitchens, and the way home. The player's ordinary way knows nothing of
// it.
#include "game/activity/bells/XmasActivityModelHelper.h"
#include "game/activity/bells/XmasBellActivityModel.h"
#include "game/activity/collection/XmasSnowActivityModel.h"
#include "game/activity/gallery/AlbumController.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/economy/BillModel.h"
#include "game/guide/tutorial/KnownLessons.h"
#include "game/meta/bonus/HourlyBonusModel.h"
#include "game/ui/windows/UIRoot.h"
#include "game/services/ItemChange.h"
#include "tests/game/activity/FeastFixture.h"

namespace {

struct BellsTest : FeastFixture {
    BellsTest() : FeastFixture(EActivityType::OPS_EVENT_TYPE_XMAS_BELL) {}
    static constexpr const char* build = "CollectionMainUI/__Body/__BuildGroup/ConfirmButton";
    static XmasBellActivityModel& Bells() { return XmasBellActivityModel::Instance(); }

    void SetUp() override {
        FeastFixture::SetUp();
        KnownLessons::Remember();
        AnnounceSeason(folder, "activities/snow");
        AnnounceSeason(folder, "activities/bells", {{R"("StartDays":3)", R"("StartDays":0)"}});
        LoadSeasons();
        XmasSnowActivityModel::Instance().Tokens();
        Save().ActivityDataNew.ActivityXmas.GetOrAdd(XmasSnowActivityModel::Instance().ActivityId()).ClaimedFinalReward = true;
        AwaitFiles([] { return XmasActivityModelHelper::CurrentState() == XmasActivityModelHelper::ActivityState::Bell; });
    }
    void EnterStreet() {
        XmasActivityModelHelper::EnterBellActivity();
        Until([this] { return CanTap(street) || CanTap("CommonGetRewardNew/Button"); });   // or what he has got there
        Play(0.8f);
    }
    static std::string PriceOf(const char* thing) { return fmt::format("CollectionMainUI/Wall/XmasScene/Scene/{}/BuildPoint/BuildPoint", thing); }
    void Build(const char* thing, const std::string& picture = {}) {
        Press(PriceOf(thing));
        Press(build, picture);
        Play(1);
    }
};

TEST_F(BellsTest, TheyArePlayedBesideTheOrdinaryWay) {
    Play(3);
    std::string before = StorageManager::Instance().ToJson();
    int ordinary = ClientMgr::Instance().GetCurrLevelIdInCurMap();
    EnterStreet();
    Pictures("bells-street-dark");
    Build("GuideTree", "bells-build");
    EXPECT_TRUE(Bells().IsMine(1));
    Press("CommonGetRewardNew/Button", "bells-gift");
    for (auto [shown, window] : {std::pair("Album", "XmasSceneCompleteShow2"), std::pair("Help", "CollectionHelp")}) {
        Press(fmt::format("CollectionMainUI/__Body/Foot/{}Button", shown));   // the street as it will be, and how it goes
        Play(0.8f);
        EXPECT_FALSE(CanTap(street));
        Pictures(fmt::format("bells-{}", shown));
        Tap(fmt::format("{}/__Panel/CloseButton", window));
    }
    Press(street, "bells-street-tree");
    Begin(1);
    Gather(4);
    for (bool givesUp : {true, false}) {
        Lose();
        Press("LevelFailedUINew/__Panel/ButtonGroup/RetryButton");
        if (givesUp) Press("FeastStartUI/__Panel/CloseButton");
        if (givesUp) Press(street);                  // he is home at once
        Begin(1);
    }
    EXPECT_EQ(Bells().Tokens(), 4) << "nothing is left of a lost level";
    Gather(24);
    WinAtOnce();
    EXPECT_EQ(Bells().Tokens(), 28) << "they are his before he sees any window";
    EXPECT_EQ(Bells().GetLevelCompletedCount(), 1);
    Press(next, "bells-won");
    Begin(2);                                        // offered on the street

    Gather(3);                                       // left, after a question
    Tap("GameUI/TopGameUI/PauseButton");
    Press("Pause/__Panel/PropGroup/Boost/Boost1");   // he has none, and nobody sells him one here
    Press("Pause/__Panel/Ways/ExitButton", "bells-pause");
    Press("CollectionWarning/__Panel/ExitButton", "bells-warning");
    Press("Exit/__Panel/LeaveButton");
    Until([this] { return CanTap(street); });
    EXPECT_EQ(Bells().Tokens(), 28);
    Build("Stall");
    Press(PriceOf("Lanterns"));
    Press(build);
    EXPECT_EQ(Bells().Tokens(), 10);
    Press("CommonGetRewardNew/Button");
    Press(PriceOf("Sleigh"));
    Press(build);                                    // too dear
    Until([this] { return CanTap("CollectionLack/__Panel/CloseButton"); });
    Play(0.6f);
    Pictures("bells-lack");
    Tap("CollectionLack/__Panel/CloseButton");
    Press("CollectionMainUI/__Body/__BuildGroup/CancelButton", "bells-dear");
    Press(PriceOf("Sleigh"));
    Input::Instance().Back();                        // out of this, not of the street
    Play(0.5f);
    Tap("CollectionMainUI/CloseButton");
    GoOnUntil([this] { return CanTap(lobby); });

    EXPECT_EQ(ClientMgr::Instance().GetCurrLevelIdInCurMap(), ordinary);
    // Money, energy, tasks and achievements, the lesson at the lobby's button, the restaurants that he has seen on the map, and the
    // bells' own record.
    EXPECT_THAT(SaveChanges::Since(before),
                testing::IsSubsetOf({"_vc0", "_vc1", "energy", "lastAddEnergyTime", "achievementProgress", "mark", "finishedGuideTaskIds",
                                     "lastTaskVavorevProgress", "resVersion", "updatedAt", "guiderStepArray", "activityXmas",
                                     "bell", "openedWindow", "claimedBellStage", "decorations", "levelEnterCount",
                                     "levelResult", "mapUpgradeData", "reputationDate", "continuousFailureNum"}));
    Restart();
    Start();
    EXPECT_EQ(ClientMgr::Instance().GetCurrLevelIdInCurMap(), ordinary);
    EXPECT_EQ(ClientMgr::Instance().CurrMapId(), 1);
    EXPECT_EQ(Bells().GetLevel()->ActivityLevelId, 2);
    EXPECT_EQ(Bells().MyCardsCount(), 3);
}

TEST_F(BellsTest, WithTheLastGiftTheFeastHasCome) {
    Bells().ChangeTokens(200, {});
    for (int id = 1; id < 8; ++id) ASSERT_TRUE(Bells().Buy(id)) << id;
    EnterStreet();
    for (int gift = 1; gift <= 3; ++gift) Press("CommonGetRewardNew/Button");
    Build("Bell");
    EXPECT_FALSE(Bells().HasFinalBuilding()) << "he looks at the last gift";
    Press("CommonGetRewardNew/Button");
    Until([] { return Bells().HasFinalBuilding(); });
    Play(2.2f);
    Pictures("bells-feast");
    Play(6);
    EXPECT_TRUE(Bells().AllStagesClaimed());
    EXPECT_TRUE(CanTap(street)) << "there are levels left";

    // A photo of it stays, and leads back here.
    Tap("CollectionMainUI/CloseButton");
    GoOnUntil([this] { return CanTap(lobby); });
    AlbumController::Open(*Bells().GetGalleryActivityModel());
    Play(0.7f);
    Pictures("bells-album");
    Press("Album/Bar/SeasonButton");
    Until([this] { return CanTap(street); });
    SetTime(Bells().RewardEndTime() + 1000);         // while he is there
    GoOnUntil([this] { return CanTap(lobby); });
    EXPECT_EQ(SceneFsm::Instance().GetCurrSceneType(), SceneType::Game);
}

// Back in the lobby he is shown once where its photo is.
TEST_F(BellsTest, AfterTheLastGiftHeFindsHisAlbum) {
    Bells().ChangeTokens(200, {});
    for (int id = 1; id <= 8; ++id) ASSERT_TRUE(Bells().Buy(id)) << id;
    while (Bells().TakeGift()) continue;
    ASSERT_TRUE(XmasActivityModelHelper::CheckActivityNoticePop()) << "today's word";
    StorageManager::Instance().SaveToLocal();
    Restart();
    QuietLobby({CheckPlace::CheckSeasonNotice});
    GameMain::Start();
    GoOnUntil([this] { return CanTap(lobby); });
    AwaitFiles([] { return XmasActivityModelHelper::CurrentState() == XmasActivityModelHelper::ActivityState::Bell; });
    CheckChainModel::Instance().RestartCheck(*ClientMgr::Instance().Checkchain);   // he is there again
    Until([] { return GuideHole().has_value(); });
    Play(0.8f);
    Pictures("bells-guide-album");
    Play(1);
    TapAt(*GuideHole());
    Play(1);
    Pictures("bells-guided");
    EXPECT_TRUE(At("AchievementsGroup/__Panel/Tabs/AlbumsTab").Get<Toggle>()->On());
}

TEST_F(BellsTest, EachFifthLevelBringsAParcel) {
    auto& won = Save().ActivityDataNew.ActivityXmas.GetOrAdd(Bells().ActivityId()).LevelResult;
    for (int level = 1; level < 5; ++level) won.Set(std::to_string(level), true);
    EnterStreet();
    Press(street);
    int bills = BillModel::Instance().BillNumber();
    Press(play);
    Until([] { return UIRoot::Instance().IsLoading(); });
    Play(1.5f);
    EXPECT_TRUE(UIRoot::Instance().Owner().FindBelow("XmasLoading"));
    Picture("bells-loading.png");
    GoOnUntil([] { return Level(); });
    WinAtOnce();
    EXPECT_EQ(BillModel::Instance().BillNumber(), bills + 3);
    Press("CommonGetRewardNew/Button", "bells-parcel");
    Press(next, "bells-parcel-won");
    Begin(6);
    WinAtOnce();
    Until([this] { return CanTap(home); });
    EXPECT_EQ(BillModel::Instance().BillNumber(), bills + 3);
}

// The neighbours' kitchens may be those of restaurants where he has never been. They stay as closed as they were.
TEST_F(BellsTest, KitchensAreOnlyBorrowed) {
    std::string before = StorageManager::Instance().ToJson();
    for (auto [number, kitchen] : {std::pair(5, 2), {8, 3}}) {
        ASSERT_TRUE(ActivityUtils::PlayLevel(feast, number));
        GoOnUntil([] { return Level(); });
        ASSERT_TRUE(Level());
        EXPECT_EQ(Level()->MapId, kitchen);
        Play(9);
        Pictures(fmt::format("bells-kitchen-{}", kitchen));
        Cook();
        EXPECT_TRUE(Bells().GetLevelCompletedCount() == (kitchen == 2 ? 1 : 2));
        Press(home);
        Until([this] { return CanTap(street); });
    }
    EXPECT_FALSE(ClientMgr::Instance().IsUnlock(2));
    EXPECT_THAT(SaveChanges::Since(before),
                testing::Not(testing::Contains(testing::AnyOf("mapUpgradeData", "lastLevel", "maxLevel", "restaurants"))));
    Tap("CollectionMainUI/CloseButton");
    GoOnUntil([this] { return CanTap(lobby); });
    EXPECT_EQ(ClientMgr::Instance().CurrMapId(), 1);
}

TEST_F(BellsTest, TheFirstVisitIsExplained) {
    WorldGuideManager::Instance().Reopen();
    XmasActivityModelHelper::EnterBellActivity();
    auto follow = [this](const char* picture) {
        Until([] { return GuideHole().has_value(); });
        Play(0.8f);
        Pictures(picture);
        TapAt(*GuideHole());
    };
    follow("bells-guide-tree");
    follow("bells-guide-build");
    Press("CommonGetRewardNew/Button");
    EXPECT_TRUE(Bells().IsMine(1));
    Press(street);
    follow("bells-guide-play");
    GoOnUntil([] { return Level(); });
    EXPECT_TRUE(Level() && Level()->ActivityLevelId == 1);
}

// The street is a window itself, and closing it is the way home.
TEST_F(BellsTest, TheCakeOpensOverTheStreet) {
    ClientMgr::Instance().DebugFinishLevel(1040);    // by then he has one
    HourlyBonusModel::Instance().GetReward();
    EnterStreet();
    Press("CollectionMainUI/__Body/Offers/HourlyBonus");
    Play(3);
    Pictures("bells-cake");
    EXPECT_EQ(SceneFsm::Instance().GetCurrSceneType(), SceneType::Activity);
    ASSERT_TRUE(UIManager::Instance().CloseWindow("Common/HourlyBonus"));
    Until([this] { return CanTap(street); });
}

// His bells are his all the same, and the way leads home, whichever that is by then.
struct BellsEndTest : BellsTest, testing::WithParamInterface<int> {};
TEST_P(BellsEndTest, InTheMiddleOfALevel) {
    bool streetLeft = GetParam() == 12;              // for two days it can still be decorated
    WinAfter(GetParam(), Bells().StartTime());
    if (streetLeft) Press(home);
    Until([&] { return CanTap(streetLeft ? "CollectionMainUI/CloseButton" : lobby); });
    EXPECT_EQ(Bells().Tokens(), 15);
    EXPECT_FALSE(CanTap(street));
}
INSTANTIATE_TEST_SUITE_P(Days, BellsEndTest, testing::Values(12, 15));

}  // namespace
