// The winter feast's two halves, day by day.
#include "game/activity/bells/XmasActivityModelHelper.h"

#include "game/activity/bells/XmasBellActivityModel.h"
#include "game/activity/collection/XmasSnowActivityModel.h"
#include "game/activity/gallery/AlbumController.h"
#include "game/activity/gallery/GalleryActivityModelManager.h"
#include "game/config/activity/GalleryConfigManager.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/ActivityButtonListController.h"
#include "game/services/ItemChange.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/net/Reported.h"

namespace {

using enum XmasActivityModelHelper::ActivityState;

// Checks how a feast made of two seasons, snow and then bells, moves from state to state with the
// calendar and the player's album. Begin() publishes and loads both seasons and remembers when the
// snow starts; SetDay() then moves the clock relative to that moment, and FillAlbum() marks the
// album as complete. The tests therefore call Begin() before the other two, and read the outcome
// from XmasActivityModelHelper, from the two season models or from the windows and buttons.
class XmasActivityModelHelperTest : public SeasonFixture {
protected:
    void Begin() {
        GalleryConfigManager::Instance().InitActivityConfigs();
        GalleryActivityModelManager::Instance().Init();
        for (const char* season : {"activities/snow", "activities/bells"}) Publish(season);
        Load();
        // Asks for the state of the downloads on each round and goes on only when both seasons
        // have their resources.
        Await([] {
            ActivityModel::Instance().CheckActivityResState();
            return ActivityModel::Instance().IsActivityResourcesDownloaded(XmasSnowActivityModel::Instance().ActivityId()) &&
                   ActivityModel::Instance().IsActivityResourcesDownloaded(XmasBellActivityModel::Instance().ActivityId());
        });
        begin = XmasSnowActivityModel::Instance().StartTime();
    }
    // Takes fractions, so 3.5 is three and a half days after the snow began. Without Begin() the
    // count would start from zero instead.
    void SetDay(double number) { SetTime(begin + static_cast<int64_t>(number * day)); }
    // Writes the claimed final reward straight into the save, with no cards collected. GetOrAdd
    // makes the record if there is none, and the snow's id as key keeps other seasons untouched.
    void FillAlbum() {
        XmasSnowActivityModel::Instance().Tokens();
        Save().ActivityDataNew.ActivityXmas.GetOrAdd(XmasSnowActivityModel::Instance().ActivityId()).ClaimedFinalReward = true;
    }
    int64_t begin = 0;
};

TEST_F(XmasActivityModelHelperTest, TheBellsNeedACompleteSnowAlbum) {
    // Nothing has been published yet, so there is no feast.
    EXPECT_EQ(XmasActivityModelHelper::CurrentState(), None);
    Begin();
    ClientMgr::Instance().DebugFinishLevel(1011);
    // The times left show the calendar: 2d on day 1 puts the start of the bells on day 3, 7d 12h
    // on day 3.5 puts their end on day 11, and 1d 12h on day 11.5 leaves the rewards until day 13.
    // On day 13.5 all is over, with or without the album.
    struct {
        double day;
        XmasActivityModelHelper::ActivityState before, full;   // with an incomplete album, and with a complete one
        const char* left;                                      // time left, with a complete album
    } days[] = {{1, Snow, SnowCompletedButBellNotStart, "2d"}, {3.5, SnowNotCompletedAndBellStart, Bell, "7d 12h"},
                {11.5, RewardSnow, RewardBell, "1d 12h"}, {13.5, None, None, ""}};
    for (auto& each : days) {
        SetDay(each.day);
        EXPECT_EQ(XmasActivityModelHelper::CurrentState(), each.before) << each.day;
    }
    FillAlbum();
    for (auto& each : days) {
        SetDay(each.day);
        // The second pass jumps back from day 13.5 to day 1, so both models have to work out their
        // state again before the helper is asked.
        XmasSnowActivityModel::Instance().UpdateState();
        XmasBellActivityModel::Instance().UpdateState();
        EXPECT_EQ(XmasActivityModelHelper::CurrentState(), each.full) << each.day;
        EXPECT_TRUE(!*each.left || XmasActivityModelHelper::GetLeftTimeStr() == each.left) << XmasActivityModelHelper::GetLeftTimeStr();
    }
}

// The server can call off the bells.
TEST_F(XmasActivityModelHelperTest, WithoutBellsTheFeastEndsWithTheSnow) {
    Begin();
    ClientMgr::Instance().DebugFinishLevel(1011);
    SetDay(1);
    // Publishes the bells a second time, now marked as ended. The change counts only after the
    // next Load().
    Publish("activities/bells", {{R"("subType": "Bells")", R"("subType": "Bells", "ended": true)"}});
    Load();
    XmasActivityModelHelper::OpenNotice(true);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("ActivityBells/XmasNotice")) << "it promises bells";
    FillAlbum();
    // With bells to come, the same day and the same full album would give
    // SnowCompletedButBellNotStart.
    EXPECT_EQ(XmasActivityModelHelper::CurrentState(), None);
}

// In its last days, only players who have already seen the feast are led there, even from its album.
TEST_F(XmasActivityModelHelperTest, TheAlbumLeadsOnlyToAFeastSeenBefore) {
    Begin();
    ClientMgr::Instance().DebugFinishLevel(1011);
    // Within the reward days, which run from day 11 to day 13.
    SetDay(12.5);
    const GalleryActivityModel& album = *XmasSnowActivityModel::Instance().GetGalleryActivityModel();
    // The unseen case has to come first, since MarkAsSeen isn't undone between the rounds.
    for (bool known : {false, true}) {
        if (known) XmasSnowActivityModel::Instance().MarkAsSeen();
        AlbumController::Open(album);
        Play(0.5f);
        EXPECT_EQ(CanTap("Album/Bar/SeasonButton"), known);
        UIManager::Instance().CloseAllWindows();
    }
}

TEST_F(XmasActivityModelHelperTest, EachStateIsAnnouncedOnceADay) {
    Begin();
    ClientMgr::Instance().DebugFinishLevel(1011);
    SetDay(1);
    // Also checks that the answer matches the screen: true with the window there, false without
    // it. A window left open from an earlier call would spoil that, so it is closed before the
    // next one.
    auto showsNotice = [this](const char* window) {
        bool shown = XmasActivityModelHelper::CheckActivityNoticePop();
        Frames();
        EXPECT_EQ(shown, UIManager::Instance().GetUIWindow(window) != nullptr);
        return shown;
    };
    constexpr const char* notice = "ActivityBells/XmasNotice";
    EXPECT_TRUE(showsNotice(notice));
    Play(0.6f);
    Pictures("xmas-notice-snow");
    UIManager::Instance().CloseWindow(notice);
    EXPECT_FALSE(showsNotice(notice));
    // Still day 1, but the state has changed from Snow to SnowCompletedButBellNotStart, and a new
    // state may be announced on the same day.
    FillAlbum();
    EXPECT_TRUE(showsNotice(notice)) << "the complete album is news";
    Play(0.6f);
    Pictures("xmas-notice-wait");
    EXPECT_FALSE(CanTap("XmasNotice/__Panel/PlayButton"));
    // The notice stays open while the clock passes day 3, so it has to notice the new state by
    // itself and offer the button.
    SetDay(4);
    Play(2);
    EXPECT_TRUE(CanTap("XmasNotice/__Panel/PlayButton")) << "the bells have begun in the meantime";
    Pictures("xmas-notice-bells");
}

// The lobby has one button for both halves.
TEST_F(XmasActivityModelHelperTest, TheButtonReportsWhichHalfItShows) {
    Begin();
    ClientMgr::Instance().DebugFinishLevel(1011);
    FromXml("<row name='List' size='600 200'/>").Add<ActivityButtonListController>();
    SetDay(1);
    Play(3);
    FillAlbum();
    SetDay(4);
    Play(4);
    // ElementsAre wants exactly these two reports in this order, so a button that reported again
    // during the seconds played would fail.
    EXPECT_THAT(Reported("ops_event"), testing::ElementsAre(testing::ContainsRegex("XMAS_2019_1 is_auto: true .* data1: .lobby"),
                                                            testing::ContainsRegex("XMAS_2019_2 is_auto: true .* data1: .lobby")));
}

TEST_F(XmasActivityModelHelperTest, AGuidePointsAtTheButtonUntilTheFirstVisit) {
    Begin();
    ClientMgr::Instance().DebugFinishLevel(1011);
    SetDay(1);
    auto& buttons = FromXml("<row name='List' size='600 200'/>").Add<ActivityButtonListController>();
    Play(1.1f);
    EXPECT_TRUE(buttons.TryShowGuide());
    WorldGuideManager::Instance().HideGuide();
    // The visit alone must silence the guide: the clock and the list of buttons stay the same for
    // the second question.
    XmasSnowActivityModel::Instance().Visit("lobby");
    UIManager::Instance().CloseAllWindows();
    Frames();
    EXPECT_FALSE(buttons.TryShowGuide());
}

// Each decoration names those that have to stand before it.
TEST_F(XmasActivityModelHelperTest, DecorationsNeedEarlierOnes) {
    Begin();
    ClientMgr::Instance().DebugFinishLevel(1011);
    FillAlbum();
    // Day 4 lies in the days of the bells, which are open to this player because the album is
    // full.
    SetDay(4);
    auto& bells = XmasBellActivityModel::Instance();
    bells.UpdateState();
    EXPECT_EQ(bells.Tokens(), 10);
    EXPECT_FALSE(bells.Buy(2)) << "the tree must come first";
    EXPECT_TRUE(bells.Buy(1));
    EXPECT_FALSE(bells.Buy(1));
    // The first decoration costs 6 of the 10 tokens, and the two refused purchases cost nothing.
    EXPECT_EQ(bells.Tokens(), 4);
    bells.ChangeTokens(200, {});
    // Number 5 is left out on purpose, so that 8 is refused although there are tokens enough.
    for (int id : {2, 3, 4, 6}) EXPECT_TRUE(bells.Buy(id)) << id;
    EXPECT_FALSE(bells.Buy(8)) << "the carousel is missing";
    // The && runs from left to right and stops at the first refusal, which keeps the order 5, 7, 8
    // that the last one depends on.
    EXPECT_TRUE(bells.Buy(5) && bells.Buy(7) && bells.Buy(8));
    EXPECT_EQ(bells.MyCardsCount(), 8);
    // From 4 + 200 = 204 tokens, the seven later decorations took 94.
    EXPECT_EQ(bells.Tokens(), 110);
    EXPECT_TRUE(bells.IsActivityOpened()) << "the street must stay open until the last day";
}

}  // namespace
