// The season of the bells in the whole game: its street, its levels in borrowed kitchens, and the way home. It must not affect the
// player's ordinary progress.
#include "game/activity/bells/XmasActivityModelHelper.h"
#include "game/activity/bells/XmasBellActivityModel.h"
#include "game/activity/collection/XmasSnowActivityModel.h"
#include "game/activity/gallery/AlbumController.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/economy/BillModel.h"
#include "game/guide/tutorial/KnownLessons.h"
#include "game/lobby/CheckChain.h"
#include "game/meta/bonus/HourlyBonusModel.h"
#include "game/services/ItemChange.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "game/ui/windows/UIRoot.h"
#include "tests/game/activity/FeastFixture.h"

namespace {

struct BellsTest : FeastFixture {
    BellsTest() : FeastFixture(EActivityType::OPS_EVENT_TYPE_XMAS_BELL) {}
    static constexpr const char* build = "CollectionMainUI/__Body/__BuildGroup/ConfirmButton";
    static XmasBellActivityModel& Bells() { return XmasBellActivityModel::Instance(); }

    void SetUp() override {
        FeastFixture::SetUp();
        KnownLessons::MarkFinished();
        PublishSeason(folder, "activities/snow");
        PublishSeason(folder, "activities/bells", {{R"("StartDays":3)", R"("StartDays":0)"}});
        LoadSeasons();
        XmasSnowActivityModel::Instance().Tokens();
        Save().ActivityDataNew.ActivityXmas.GetOrAdd(XmasSnowActivityModel::Instance().ActivityId()).ClaimedFinalReward = true;
        AwaitFiles([] { return XmasActivityModelHelper::CurrentState() == XmasActivityModelHelper::ActivityState::Bell; });
    }
    void EnterStreet() {
        XmasActivityModelHelper::EnterBellActivity();
        Until([this] { return CanTap(street) || CanTap("CommonGetRewardNew/Button"); });   // or a gift that opens there
        Play(0.8f);
    }
    static std::string PriceButton(const char* thing) {
        return fmt::format("CollectionMainUI/Wall/XmasScene/Scene/{}/BuildPoint/BuildPoint", thing);
    }
    void Build(const char* thing, const std::string& picture = {}) {
        Press(PriceButton(thing));
        Press(build, picture);
        Play(1);
    }
};

TEST_F(BellsTest, OrdinaryProgressIsUnaffected) {
    Play(3);
    std::string before = StorageManager::Instance().ToJson();
    int ordinary = ClientMgr::Instance().GetCurrLevelIdInCurMap();
    EnterStreet();
    Pictures("bells-street-dark");
    Build("GuideTree", "bells-build");
    EXPECT_TRUE(Bells().IsMine(1));
    Press("CommonGetRewardNew/Button", "bells-gift");
    for (auto [shown, window] : {std::pair("Album", "XmasSceneCompleteShow2"), std::pair("Help", "CollectionHelp")}) {
        Press(fmt::format("CollectionMainUI/__Body/Foot/{}Button", shown));   // the finished street, and the help
        Play(0.8f);
        EXPECT_FALSE(CanTap(street));
        Pictures(fmt::format("bells-{}", shown));
        Tap(fmt::format("{}/__Panel/CloseButton", window));
    }
    Press(street, "bells-street-tree");
    Begin(1);
    CollectTokens(4);
    for (bool givesUp : {true, false}) {
        Lose(false);
        Press("LevelFailedUINew/__Panel/ButtonGroup/RetryButton");
        if (givesUp) Press("FeastStartUI/__Panel/CloseButton");
        if (givesUp) Press(street);                  // back on the street at once
        Begin(1);
    }
    EXPECT_EQ(Bells().Tokens(), 4) << "a lost level must bring no bells";
    CollectTokens(24);
    WinAtOnce();
    EXPECT_EQ(Bells().Tokens(), 28) << "the bells must be booked before any window opens";
    EXPECT_EQ(Bells().GetLevelCompletedCount(), 1);
    Press(next, "bells-won");
    Begin(2);                                        // offered on the street

    CollectTokens(3);                                // this level is left, after a question
    Tap("GameUI/TopGameUI/PauseButton");
    Press("Pause/__Panel/PropGroup/Boost/Boost1");   // the player has none, and can't buy one here
    Press("Pause/__Panel/Ways/ExitButton", "bells-pause");
    Press("CollectionWarning/__Panel/ExitButton", "bells-warning");
    Press("Exit/__Panel/LeaveButton");
    Until([this] { return CanTap(street); });
    EXPECT_EQ(Bells().Tokens(), 28);
    Build("Stall");
    Press(PriceButton("Lanterns"));
    Press(build);
    EXPECT_EQ(Bells().Tokens(), 10);
    Press("CommonGetRewardNew/Button");
    Press(PriceButton("Sleigh"));
    Press(build);                                    // too expensive
    Until([this] { return CanTap("CollectionLack/__Panel/CloseButton"); });
    Play(0.6f);
    Pictures("bells-lack");
    Tap("CollectionLack/__Panel/CloseButton");
    Press("CollectionMainUI/__Body/__BuildGroup/CancelButton", "bells-dear");
    Press(PriceButton("Sleigh"));
    Input::Instance().Back();                        // closes the offer to build, not the street
    Play(0.5f);
    Tap("CollectionMainUI/CloseButton");
    GoOnUntil([this] { return CanTap(lobby); });

    EXPECT_EQ(ClientMgr::Instance().GetCurrLevelIdInCurMap(), ordinary);
    // Only these may change: money, energy, tasks and achievements, the guide at the lobby's button, the restaurants seen on the map,
    // and the season's own record.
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

TEST_F(BellsTest, TheLastGiftLightsTheTree) {
    Bells().ChangeTokens(200, {});
    for (int id = 1; id < 8; ++id) ASSERT_TRUE(Bells().Buy(id)) << id;
    EnterStreet();
    for (int gift = 1; gift <= 3; ++gift) Press("CommonGetRewardNew/Button");
    CommonUtils::ShowCommonWarning("UI_store_none_left");   // its window stays open, and must not hold up what follows
    Build("Bell");
    EXPECT_FALSE(Bells().HasFinalBuilding()) << "the last gift is still shown";
    Press("CommonGetRewardNew/Button");
    Until([] { return Bells().HasFinalBuilding(); });
    Play(2.2f);
    Pictures("bells-feast");
    Play(6);
    EXPECT_TRUE(Bells().AllStagesClaimed());
    EXPECT_TRUE(CanTap(street)) << "there are levels left";

    // A photo of the street stays in the album, and leads back here.
    Tap("CollectionMainUI/CloseButton");
    GoOnUntil([this] { return CanTap(lobby); });
    AlbumController::Open(*Bells().GetGalleryActivityModel());
    Play(0.7f);
    Pictures("bells-album");
    Press("Album/Bar/SeasonButton");
    Until([this] { return CanTap(street); });
    SetTime(Bells().RewardEndTime() + 1000);         // the season ends while the player is there
    GoOnUntil([this] { return CanTap(lobby); });
    EXPECT_EQ(SceneFsm::Instance().GetCurrSceneType(), SceneType::Game);
}

// The game begins again at the title, for example with another save, while the album that leads to the street still fades.
TEST_F(BellsTest, AFadingAlbumDoesNotLeadAwayFromTheTitle) {
    AlbumController::Open(*Bells().GetGalleryActivityModel());
    Press("Album/Bar/SeasonButton");
    SceneFsm::Instance().BackToLogin();
    Until([] { return SceneFsm::Instance().GetCurrSceneType() == SceneType::Login; });
}

// Back in the lobby, a guide shows once where the photo of the street is.
TEST_F(BellsTest, AfterTheLastGiftAGuideShowsTheAlbum) {
    Bells().ChangeTokens(200, {});
    for (int id = 1; id <= 8; ++id) ASSERT_TRUE(Bells().Buy(id)) << id;
    while (Bells().TakeGift()) continue;
    ASSERT_TRUE(XmasActivityModelHelper::CheckActivityNoticePop()) << "today's notice";
    StorageManager::Instance().SaveToLocal();
    Restart();
    QuietLobby({CheckPlace::CheckSeasonNotice});
    GameMain::Start();
    GoOnUntil([this] { return CanTap(lobby); });
    AwaitFiles([] { return XmasActivityModelHelper::CurrentState() == XmasActivityModelHelper::ActivityState::Bell; });
    CheckChainModel::Instance().RestartCheck(*CheckChain::Instance());   // as on returning to the lobby
    Until([] { return GuideHole().has_value(); });
    Play(0.8f);
    Pictures("bells-guide-album");
    Play(1);
    TapAt(*GuideHole());
    Play(1);
    Pictures("bells-guided");
    EXPECT_TRUE(At("AchievementsGroup/__Panel/Tabs/AlbumsTab").Get<Toggle>()->On());
}

TEST_F(BellsTest, EveryFifthLevelBringsAParcel) {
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
    Press("FeastWonUI/__Panel/Token");               // opens the notice, which also leads back to the street
    Press("XmasNotice/__Panel/PlayButton", "bells-notice-won");
    Until([this] { return CanTap(street); });
}

// The neighbours' kitchens may belong to restaurants that the player hasn't opened yet. Those must stay closed.
TEST_F(BellsTest, BorrowedKitchensStayLocked) {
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

// The street is a window itself: if the cake closed it, the player would be sent home.
TEST_F(BellsTest, TheCakeOpensOverTheStreet) {
    ClientMgr::Instance().DebugFinishLevel(1040);    // by then the player has a cake
    HourlyBonusModel::Instance().GetReward();
    EnterStreet();
    Press("CollectionMainUI/__Body/Offers/HourlyBonus");
    Play(3);
    Pictures("bells-cake");
    EXPECT_EQ(SceneFsm::Instance().GetCurrSceneType(), SceneType::Activity);
    ASSERT_TRUE(UIManager::Instance().CloseWindow("Common/HourlyBonus"));
    Until([this] { return CanTap(street); });
}

// If the season ends during a level, the player still gets its bells, and returns to the street, or to the lobby if that has closed.
struct BellsEndTest : BellsTest, testing::WithParamInterface<int> {};
TEST_P(BellsEndTest, TheLevelStillPaysItsBells) {
    bool streetLeft = GetParam() == 12;              // the street can still be decorated for two days
    WinAfter(GetParam(), Bells().StartTime());
    if (streetLeft) Press(home);
    Until([&] { return CanTap(streetLeft ? "CollectionMainUI/CloseButton" : lobby); });
    EXPECT_EQ(Bells().Tokens(), 15);
    EXPECT_FALSE(CanTap(street));
}
INSTANTIATE_TEST_SUITE_P(Days, BellsEndTest, testing::Values(12, 14));

}  // namespace
