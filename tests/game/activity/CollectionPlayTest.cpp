// A season as a player sees it, in the whole game.
#include "engine/ui/Label.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/activity/collection/HalloweenCandyModel.h"
#include "game/activity/collection/ThanksgivingActivityModel.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/economy/Arriving.h"
#include "game/economy/BillModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/lobby/CheckChain.h"
#include "game/meta/achievement/AchievementsGroupController.h"
#include "game/services/ItemChange.h"
#include "game/ui/widgets/LongList.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

class CollectionPlayTest : public PlayerFixture {
protected:
    void SetUp() override {
        SetClocks(noon);
        PublishSeason(folder, "activities/collection", {{"[1011]", "[1001]"}, {"[1011]", "[1001]"}, {"[1011]", "[1001]"}});   // in each album
        SkipIntroduction(1003);
    }
    void Begin() {
        WorldGuideManager::Instance().StopAllGuide();
        QuietLobby();
        GameMain::Start();
        GoToLobby();
        Await([this] {
            FastFrame();
            return Button();
        });
    }
    static CollectionEvent& Harvest() { return ThanksgivingActivityModel::Instance(); }
    static Node* Button() { return InLobby("CollectionButton"); }
    static std::string Front() {
        UIWindow* front = UIManager::Instance().Front();
        return front ? front->WindowName() : "";
    }
    // Accepts rewards and closes photos until the street is visible again, or the lobby after the last photo.
    void BackToTheSeasonWindow() {
        auto there = [] {
            bool shown = UIManager::Instance().GetUIWindow("Common/CommonGetRewardNew");
            return !shown && (Front().empty() || Front() == "Collection/CollectionMainUI");
        };
        for (int i = 0, quiet = 0; i < 60 && quiet < 2; ++i) {
            Play(0.5f);
            quiet = there() ? quiet + 1 : 0;         // a gift may follow
            if (CanTapInWindow("CommonGetRewardNew/Button")) Tap("CommonGetRewardNew/Button");
            else if (CanTapInWindow("CollectionCardUI/__Panel/CloseButton")) Tap("CollectionCardUI/__Panel/CloseButton");
        }
    }
    void TapNextPhoto() {                            // the photos that the player has come after it
        auto* line = At("CollectionMainUI/__Body/Cards").Get<LongList>();
        ASSERT_TRUE(line && line->CellOf(0));
        Tap(*line->CellOf(0));
        Play(0.5f);
    }
    void BuyPhoto(bool first) {
        TapNextPhoto();
        if (first) Picture("season-photo.png");
        Tap("CollectionCardUI/__Panel/BuyButton");
        Play(2);
        if (first) Picture("season-photo-mine.png");
        BackToTheSeasonWindow();
    }
};

TEST_F(CollectionPlayTest, FromTheFirstLevelToTheLastPhoto) {
    Begin();
    Picture("season-lobby.png");

    // The player gets what guests have left once the level is won, and sees it arrive.
    int tokens = Harvest().Tokens();
    for (int tries = 0; tries < 8 && Harvest().Tokens() == tokens; ++tries) {
        GoOnUntil([] { return Level(); });
        for (int i = 0; i < 40 && Level() && Level()->GetCurrentActivityCount(Harvest().ActivityType()) == 0; ++i) Cook(true, 2);
        if (Level()) Play(1.5f);
        Picture("season-level.png");
        Cook();
        Play(2);
        Picture("season-won.png");
        GoToLobby();
    }
    tokens = Harvest().Tokens();
    ASSERT_GT(tokens, 10);

    Restart();
    Begin();
    EXPECT_EQ(Harvest().Tokens(), tokens);
    Harvest().ChangeTokens(210 - tokens, {ItemChangeReason::PassLevel});   // as after days of play
    Tap(*Button());
    Play(0.7f);
    Pictures("season-street");
    for (const char* front : {"Common/TipReward", "Collection/CollectionMainUI"}) {   // a second tap hides what is in a gift
        Tap("CollectionMainUI/__Body/Foot/Progress/Gift4");
        Play(1);
        EXPECT_EQ(Front(), front);
    }
    for (int photo = 0; photo < 6 && !HasFailure(); ++photo) {
        BuyPhoto(photo == 0);
        if (photo == 2) Picture("season-half.png");
    }
    EXPECT_EQ(Harvest().MyCardsCount(), 8);
    Play(1);
    Pictures("season-complete");
    EXPECT_FALSE(Button()) << "the season must be over once the player has all photos";

    // The photos stay, and each can be looked at again.
    ASSERT_TRUE(UIManager::Instance().OpenWindow("Common/AchievementsGroup", UIWindowType::Normal));
    Play(0.5f);
    Picture("albums-goals.png");
    Tap("AchievementsGroup/__Panel/Tabs/AlbumsTab");
    Play(0.7f);
    Pictures("albums");
    Tap("AchievementsGroup/__Panel/Albums/Content/AlbumCell");
    Play(0.7f);
    Pictures("album");
    EXPECT_EQ(At("Album/Bar/Count/Text").Get<Label>()->Text(), "8/8");
    Tap("Album/__Body/Cards/AlbumCard");
    Play(0.5f);
    Picture("album-photo.png");
    EXPECT_TRUE(CanTap("AlbumPhoto/__Panel/CloseButton"));
}

// The back key, pressed twice, closes the photo and the street.
TEST_F(CollectionPlayTest, AnUnseenLastGiftIsShownInTheLobby) {
    Begin();
    Harvest().ChangeTokens(210, {ItemChangeReason::PassLevel});
    Tap(*Button());
    Play(0.7f);
    for (int photo = 0; photo < 5; ++photo) Harvest().Buy(Harvest().GetCardCanBuy()->CardID);
    while (Harvest().TakeGift()) {}
    UIManager::Instance().GetUIWindow<CollectionMainUIController>("Collection/CollectionMainUI")->OnReloadWindow();
    Play(0.7f);
    TapNextPhoto();
    Tap("CollectionCardUI/__Panel/BuyButton");
    Play(2);
    for (int times = 0; times < 2; ++times) {
        Input::Instance().Back();
        Play(0.35f);
    }
    EXPECT_EQ(Front(), "");
    Until([this] { return CanTap("CommonGetRewardNew/Button"); }, 8);
}

// By then the server no longer lists the season, or already its next run.
TEST_F(CollectionPlayTest, ReturningTooLateShowsTheEndNotice) {
    auto visitAndReturn = [this](int64_t after) {
        Tap(*Button());
        Play(0.7f);
        Tap("CollectionMainUI/CloseButton");
        Play(0.5f);
        const int64_t then = Clock::Instance().UtcNow() + after;
        Restart();
        SetClocks(then);
        WorldGuideManager::Instance().StopAllGuide();
        QuietLobby({CheckPlace::CheckSeasonPrize});
        GameMain::Start();
        GoOnUntil([] { return InLobby("StartButton") && CheckChain::Instance(); });
        Await([] { return ActivityModel::Instance().HasList(); });
        CheckChainModel::Instance().RestartCheck(*CheckChain::Instance());   // as on returning to the lobby
        Play(1);
    };
    Begin();
    visitAndReturn(200 * day);
    EXPECT_EQ(Front(), "") << "“Harvest Fair” is over, while it runs again";
    Await([this] {
        FastFrame();
        return Button();
    });
    visitAndReturn(13 * day);
    ASSERT_TRUE(CanTap("Notice/__Panel/OkButton"));
    EXPECT_TRUE(std::ranges::any_of(At("Notice").GetAllBelow<Label>(),
                                    [](Label* label) { return label->Text().find("Use Your Loaf") != std::string::npos; }));
    Tap("Notice/__Panel/OkButton");
    Play(1);
    EXPECT_FALSE(Harvest().ShowEndNotice()) << "the end must be told only once";
}

struct HalloweenPlayTest : CollectionPlayTest {
    // The season's files are fetched in an earlier run, so that none of them comes too late.
    void SetUp() override {
        SetClocks(noon);
        SkipIntroduction(1003);
        QuietLobby();
        GameMain::Start();
        GoToLobby();
        PublishSeason(folder, "activities/halloween", {{"[1011]", "[1001]"}});
        LoadSeasons();
        Await([] {
            ActivityModel::Instance().CheckActivityResState();
            return ActivityModel::Instance().IsActivityResourcesDownloaded(HalloweenCandyModel::Instance().ActivityId());
        });
        Restart();
    }
};

// Even while a box opens: the player must get everything that is in it.
TEST_F(HalloweenPlayTest, QuittingWhileABoxOpensLosesNothing) {
    auto candy = []() -> HalloweenCandyModel& { return HalloweenCandyModel::Instance(); };
    for (int box = 1; box <= 6 && !HasFailure(); ++box) {
        Begin();
        ASSERT_TRUE(Button());
        EXPECT_EQ(candy().MyCardsCount(), box - 1);
        if (box == 1) candy().ChangeTokens(190, {ItemChangeReason::PassLevel});
        candy().NoteVisit();                         // the season has been explained already
        Tap(*Button());
        Play(0.7f);
        Tap(fmt::format("CollectionMainUI/__Body/Box{}/Box", box));
        Play(0.4f);                                  // what is in it doesn't cover its button
        Tap(fmt::format("CollectionMainUI/__Body/Box{}/OpenButton", box));
        Play(0.2f);
        Restart();
    }
    Begin();
    int bills = 0;
    for (int box = HalloweenCandyModel::pumpkin; box <= 6; ++box) bills += candy().GiftOf(box)[BillReward];
    EXPECT_EQ(candy().MyCardsCount(), 6);
    EXPECT_EQ(BillModel::Instance().BillNumber(), bills);
    EXPECT_EQ(ShownBalance(BillReward), bills - candy().GiftOf(HalloweenCandyModel::pumpkin)[BillReward]) << "or it would fall as the pumpkin opens";
    Tap(*Button());
    Play(1);
    EXPECT_TRUE(CanTap("CollectionMainUI/__Body/Foot/GetButton")) << "the pumpkin must be waiting for the player";
}

// Three taps where the guide points: the lobby's button, the tokens, the photo that they buy.
TEST_F(CollectionPlayTest, TheFirstVisitLeadsToTheFirstPhoto) {
    QuietLobby({CheckPlace::CheckActivityButtonGuide});
    GameMain::Start();
    GoOnUntil([] { return Level(); });
    WinAtOnce();                                     // in the meantime the season has been announced
    GoOnUntil([] { return InLobby("CollectionButton") && GuideHole(); });
    for (int tap = 0; tap < 3; ++tap) {
        for (int wait = 0; wait < 50 && !GuideHole(); ++wait) Play(0.1f);
        ASSERT_TRUE(GuideHole()) << tap;
        Play(0.5f);
        TapAt(*GuideHole());
        Play(0.3f);
    }
    Play(0.5f);
    Picture("season-guided.png");
    Tap("CollectionCardUI/__Panel/BuyButton");
    Play(2);
    EXPECT_EQ(Harvest().MyCardsCount(), 1);
    BackToTheSeasonWindow();
    EXPECT_TRUE(WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_ThanksgivingActivityGuide));
    EXPECT_FALSE(WorldGuideManager::Instance().IsRunning());
}

TEST_F(CollectionPlayTest, GuestsInHatsMayOutlastTheSeason) {
    Begin();
    GoOnUntil([] { return Level(); });
    auto& hats = Level()->ShapeShiftingCustomers[ToString(Harvest().ActivityType())];
    for (int guest = 0; guest < 3; ++guest) hats[guest] = 0;
    auto wearsIt = [](auto& guest) { return AvatarConfig::Instance().IsCollectionAvatarName(ToString(Harvest().ActivityType()), guest->AvatarName); };
    Until([&] { return std::ranges::any_of(Level()->CustomerMgr->CustomerBornList, wearsIt); }, 60);
    SetTime(Harvest().RewardEndTime() + 1000);
    WinAtOnce();
    GoToLobby();                                     // no guest may be unknown there
}

// The player is asked before losing the level's tokens, and can go back.
TEST_F(CollectionPlayTest, LeavingALevelWarnsOfLostTokens) {
    Begin();
    AchievementsGroupController::OpenAlbums();       // the way by which the player has come to the street
    ASSERT_TRUE(CollectionMainUIController::Open(Harvest(), "album"));
    Harvest().Play();
    GoOnUntil([] { return Level(); });
    ASSERT_TRUE(Level());
    EXPECT_EQ(Front(), "") << "an open window would hide the stoves";
    Level()->LevelResult->CurrentActivityCount[ToString(Harvest().ActivityType())] = 7;
    int tokens = Harvest().Tokens();
    Tap("GameUI/TopGameUI/PauseButton");
    Play(0.5f);
    Tap("Pause/__Panel/Ways/ExitButton");
    Play(0.5f);
    Picture("season-leaving.png");
    Tap("CollectionWarning/__Panel/StayButton");
    Play(0.5f);
    Tap("Pause/__Panel/Ways/ExitButton");
    Play(0.5f);
    Tap("CollectionWarning/__Panel/ExitButton");
    Play(0.5f);
    Tap("Exit/__Panel/LeaveButton");
    GoToLobby();
    EXPECT_EQ(Harvest().Tokens(), tokens);
}

}  // namespace
