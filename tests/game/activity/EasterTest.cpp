// Easter in the whole game: its street, its levels, and the way home. It must not affect the player's ordinary progress.
#include "game/activity/collection/CollectionMainUIController.h"
#include "game/activity/feast/Easter2020ActivityModel.h"
#include "game/ads/AdLogicManager.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/tutorial/KnownLessons.h"
#include "game/level/offers/AdvertisingBuffManager.h"
#include "game/level/session/GameBIManager.h"
#include "game/level/session/LevelEvents.h"
#include "game/save/StorageSeasons.h"
#include "game/services/ItemChange.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/SceneWipe.h"
#include "tests/game/activity/FeastFixture.h"

namespace {

struct EasterTest : FeastFixture {
    EasterTest() : FeastFixture(EActivityType::OPS_EVENT_TYPE_EASTER) {}
    static Easter2020ActivityModel& Easter() { return Easter2020ActivityModel::Instance(); }

    void SetUp() override {
        FeastFixture::SetUp();
        KnownLessons::MarkFinished();
        PublishSeason(folder, "activities/easter");
        LoadSeasons();
        AwaitFiles([] { return Easter().IsActivityOpened(); });
    }
};

TEST_F(EasterTest, HelpFromOrdinaryLevelsDoesNotCarryOver) {
    AdvertisingBuffManager& help = AdvertisingBuffManager::Instance();
    help.Debug_buffIDs("101_104");                   // extra patience, and ten extra seconds
    help.SetUseConfigs(help.RoundConfigs(1, true));
    ASSERT_GT(help.GetPatienceTime(), 0);
    ASSERT_TRUE(ActivityUtils::PlayLevel(feast, 1));
    GoOnUntil([] { return Level(); });
    ASSERT_TRUE(Level());
    EXPECT_EQ(help.GetPatienceTime(), 0);
    EXPECT_EQ(Level()->SceneFsmGame->AdditionalTime, 0);
}

// Slow pictures keep the wipe closed over the kitchen. Meanwhile the player may resize the window.
TEST_F(EasterTest, ALevelBeginsWhenItsKitchenCanBeSeen) {
    ASSERT_TRUE(ActivityUtils::PlayLevel(feast, 1));
    for (SceneType scene : {SceneType::Loading, SceneType::Game}) GoOnUntil([scene] { return SceneFsm::Instance().GetCurrSceneType() == scene; });
    for (int i = 0; i < 20; ++i) {
        UIRoot::Instance().Wipe()->Close();
        Play(0.1f);
    }
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/GameUI"));
    Screen::Instance().SetSize(1000, 750);
    GoOnUntil([] { return Level(); });
    EXPECT_EQ(UIRoot::Instance().mRoot().FindBelow("GameIn")->Parent()->Scale(), Vec2(1, 1)) << "it would be too large for this window";
}

TEST_F(EasterTest, OrdinaryProgressIsUnaffected) {
    Play(3);
    std::string before = StorageManager::Instance().ToJson();
    int ordinary = ClientMgr::Instance().GetCurrLevelIdInCurMap();
    ASSERT_TRUE(CollectionMainUIController::Open(Easter(), "lobby"));
    Press(street, "easter-street");
    Begin(1);
    const LevelCollection* kitchen = Level();
    CollectTokens(4);
    Lose(false);
    Press("LevelFailedUINew/__Panel/ButtonGroup/RetryButton");
    Begin(1);
    EXPECT_EQ(Level(), kitchen) << "the kitchen must not be loaded again";
    EXPECT_EQ(GameBIManager::Instance().LevelInfo.enterMode, "retry");
    EXPECT_EQ(Easter().Tokens(), 10) << "a lost level must bring no tokens";
    CollectTokens(4);
    WinAtOnce();
    EXPECT_EQ(Easter().Tokens(), 14) << "the tokens must be booked before any window opens";
    EXPECT_EQ(Easter().GetLevelCompletedCount(), 1);
    Press(next, "easter-won");
    Begin(2);

    DiamondModel::Instance().AddDiamond(10, {ItemChangeReason::Debug});
    Tap("GameUI/TopGameUI/PauseButton");             // the fourth boost can still be bought there, for this level
    Press("Pause/__Panel/PropGroup/Boost/Boost4");
    Press("NoticeGetProps/__Panel/BuyButton");
    Press("Pause/__Panel/ContinueButton");
    Until([] { return Level(); });
    ASSERT_TRUE(Level());
    EXPECT_TRUE(Level()->LevelResult->UseAddComboTimeBoost);
    EXPECT_EQ(StoreUIModel::Instance().BoostCount(BoostTypeEnum::E_AddComboTime), 0);

    Play(1);
    CollectTokens(3);                                // this level is left, after a question
    Tap("GameUI/TopGameUI/PauseButton");
    Press("Pause/__Panel/Ways/ExitButton", "easter-pause");
    Press("CollectionWarning/__Panel/ExitButton", "easter-warning");
    Press("Exit/__Panel/LeaveButton");
    GoOnUntil([this] { return CanTap(street); });
    EXPECT_EQ(Easter().Tokens(), 14);
    EXPECT_EQ(ClientMgr::Instance().GetCurrLevelIdInCurMap(), ordinary);
    // Only these may change. Energy isn't among them, though one level was lost and one left. On the way home the player has seen the
    // restaurants on the map, and the guide at the lobby's button is done.
    EXPECT_THAT(SaveChanges::Since(before),
                testing::IsSubsetOf({"_vc0", "_vc1", "mapUpgradeData", "reputationDate", "achievementProgress", "mark", "finishedGuideTaskIds",
                                     "lastTaskVavorevProgress", "resVersion", "updatedAt", "boostsBuyData", "boostsData", "bell",
                                     "levelEnterCount", "levelResult", "continuousFailureNum", "guiderStepArray"}));
    Restart();
    Start();
    EXPECT_EQ(ClientMgr::Instance().GetCurrLevelIdInCurMap(), ordinary);
    EXPECT_EQ(ClientMgr::Instance().CurrMapId(), 1);
    EXPECT_EQ(Easter().GetLevel()->ActivityLevelId, 2);
}

TEST_F(EasterTest, ThePiggyBankComesOverTheWindowOfAWonLevel) {
    ClientMgr::Instance().DebugFinishLevel(1015);
    PublishSeason(folder, "activities/piggybank");
    LoadSeasons();
    ASSERT_TRUE(ActivityUtils::PlayLevel(feast, 1));
    GoOnUntil([] { return Level(); });
    ASSERT_TRUE(Level());
    WinAtOnce();
    const std::string bank = "PiggyBank/PiggyBankRewardAni";
    Until([&] { return UIManager::Instance().GetUIWindow(bank); });
    EXPECT_EQ(UIManager::Instance().Front({})->WindowName(), bank) << "it must not be hidden behind the other window";
    Play(1.5f);
    Pictures("easter-bank");
    Press(next);
}

// After a defeat the player first comes back to its window; it must be reported only once. Adverts are over before the street opens.
TEST_F(EasterTest, DecliningTheNextLevelLeadsHome) {
    int results = 0;
    Subscription counts = EventDispatcher::Listen([&results](const LevelResultEvent&) { ++results; });
    for (bool wins : {false, true}) {
        AdLogicManager::Instance().ReturnChooseSceneState = true;
        ASSERT_TRUE(ActivityUtils::PlayLevel(EActivityType::OPS_EVENT_TYPE_EASTER, 1));
        GoOnUntil([] { return Level(); });
        ASSERT_TRUE(Level());
        if (wins) WinAtOnce();
        else Lose(false);
        Press(wins ? next : "LevelFailedUINew/__Panel/ButtonGroup/RetryButton");
        Press("FeastStartUI/__Panel/CloseButton");
        if (!wins) Press("LevelFailedUINew/__Panel/CloseButton", "easter-lost");
        GoOnUntil([this] { return CanTap(street); });
        EXPECT_EQ(std::exchange(results, 0), 1);
        EXPECT_FALSE(AdLogicManager::Instance().ReturnChooseSceneState);
        EXPECT_EQ(Easter().GetLevel()->ActivityLevelId, wins ? 2 : 1);
        UIManager::Instance().CloseAllWindows();
    }
}

TEST_F(EasterTest, EachVisitExplainsOneThing) {
    WinAfter(1, Easter().StartTime());
    Press(home);
    GoOnUntil([this] { return CanTap(street); });
    ASSERT_TRUE(Easter().Buy(22001));
    WorldGuideManager::Instance().Reopen();
    for (GuideStepEnum lesson : {GuideStepEnum::E_Easter2020CoinButton, GuideStepEnum::E_Easter2020GoldenItem,
                                 GuideStepEnum::E_Easter2020LevelPassInfo}) {   // not the way to the levels: one is won
        UIManager::Instance().CloseAllWindows();
        EXPECT_FALSE(WorldGuideManager::Instance().IsFinished(lesson));
        ASSERT_TRUE(CollectionMainUIController::Open(Easter(), "lobby"));
        Until([&] {
            if (CanTap("CommonGetRewardNew/Button")) Tap("CommonGetRewardNew/Button");
            if (std::optional<Vec2> hole = GuideHole()) TapAt(*hole);
            return WorldGuideManager::Instance().IsFinished(lesson);
        });
    }
}

// The last day ends while the street is open, with the coupon's window over it.
TEST_F(EasterTest, EggPresentsComeBeforeTheEndNotice) {
    ASSERT_TRUE(CollectionMainUIController::Open(Easter(), "lobby"));
    Play(0.7f);
    Tap(*At("CollectionMainUI").FindBelow("CouponButton"));
    Play(0.7f);
    ASSERT_TRUE(UIManager::Instance().GetUIWindow(Easter().WindowPath("CouponUI")));
    Save().ActivityDataNew.ActivityEaster2020.Find(Easter().ActivityId())->EggPresents.Set(BillReward, 5);
    SetTime(Easter().RewardEndTime() + 1000);
    Until([] { return UIManager::Instance().GetUIWindow("Common/CommonGetRewardNew"); });
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/Notice"));
}

// If the feast ends during a level, the player still gets its eggs, and returns to the street, or to the lobby if that has closed.
struct EasterEndsTest : EasterTest, testing::WithParamInterface<int> {};
TEST_P(EasterEndsTest, TheLevelStillPaysItsEggs) {
    bool photosLeft = GetParam() == 11;              // photos can still be bought for two days
    WinAfter(GetParam(), Easter().StartTime());
    if (photosLeft) Press(home);
    GoOnUntil([&] { return CanTap(photosLeft ? "CollectionMainUI/CloseButton" : lobby); });
    EXPECT_EQ(Easter().Tokens(), 20) << "since the sixth day tokens count double";
    EXPECT_FALSE(CanTap(street));
}
INSTANTIATE_TEST_SUITE_P(Days, EasterEndsTest, testing::Values(11, 13));

}  // namespace
