// The guides outside levels, followed by a player who taps only where they point.
#include "game/economy/CoinModel.h"
#include "game/economy/EnergyModel.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/lobby/CheckChain.h"
#include "game/lobby/MainUIController.h"
#include "game/restaurant/NewUpGradeUIController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/NewUpgradeShopModel.h"
#include "game/save/StorageCook.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/guide/GuideHole.h"
#include "tests/game/level/LevelFixture.h"

namespace {

struct WindowGuidesTest : LevelFixture {
    WindowGuidesTest() { WorldGuideManager::Instance().Reopen(); }

    // Follows the guides by tapping in each hole, and returns their steps.
    std::vector<int> Follow(const std::string& name) {
        std::vector<int> steps;
        for (int shown = 0; Play(0.9f), WorldGuideManager::Instance().IsRunning(); ++shown) {
            Pictures(fmt::format("{}-{}", name, shown));
            steps.push_back(static_cast<int>(WorldGuideManager::Instance().CurrentStep()));
            TapAt(GuideHole().value());
        }
        return steps;
    }
};

}  // namespace

TEST_F(WindowGuidesTest, TheFirstStartWindowIsExplained) {
    PlayerSave().GameGuideData.Set("1", true);       // the guide of the first level is done
    ClientMgr::Instance().DebugFinishLevel(1003);
    EnterRestaurant(1004);
    EnergyModel::Instance().SetEnergy(5);
    EnterGamePreController::Play(Scene().lvCollection);
    constexpr int begin = static_cast<int>(GuideStepEnum::E_BeginLv);
    EXPECT_THAT(Follow("guide-start"), testing::ElementsAre(begin, begin, begin));
    Until([this] { return Scene().IsStart(); });
}

TEST_F(WindowGuidesTest, EachGoalIsExplainedWhenItFirstAppears) {
    using enum GuideStepEnum;
    PlayerSave().GuiderStepArray.Add(static_cast<int>(E_BeginLv));
    for (auto [levelId, lesson] : {std::pair{1006, E_Target1}, {1007, E_Target5}, {1009, E_Target2}, {1010, E_TargetAll}}) {
        ClientMgr::Instance().DebugFinishLevel(levelId - 1);
        EnterRestaurant(levelId);
        EnergyModel::Instance().SetEnergy(5);
        EnterGamePreController::Play(Scene().lvCollection);
        std::vector<int> steps{static_cast<int>(lesson)};
        if (levelId != 1010) steps.push_back(static_cast<int>(E_StartGameCommon));   // there the player is advised to bring a boost
        EXPECT_EQ(Follow(fmt::format("guide-goal{}", levelId)), steps);
    }
}

// The lobby sends the player to the shop until this guide is finished, so it must reach its end even without money.
TEST_F(WindowGuidesTest, TheFirstGrillUpgradeIsExplained) {
    PlayerSave().GuiderStepArray.Add(static_cast<int>(GuideStepEnum::E_Target1));
    ClientMgr::Instance().DebugFinishLevel(1005);
    EnterRestaurant(1006);
    auto& advice = ClientMgr::Instance().GetStorageCookUpgradeData(1).OpenUpgrade;
    advice = true;                                   // the player has lost a level
    NewUpGradeUIController::Open();
    EXPECT_THAT(Follow("guide-shop"), testing::ElementsAre(26, 27, 28));
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/NewUpGradeUI"));
    EXPECT_FALSE(advice) << "the shop would open again at once";
    EXPECT_EQ(NewUpgradeManager::Instance().GetLevel(21, 1), 1);
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), 0) << "the game should pay what the player lacks, and no more";
    for (GuideStepEnum step : {GuideStepEnum::E_NewUpgradeCooker, GuideStepEnum::E_NewUpgradeCooker_0})
        EXPECT_TRUE(WorldGuideManager::Instance().IsFinished(step));
}

// The lobby has opened the shop by itself while the player was about to tap something else.
TEST_F(WindowGuidesTest, NothingElseCanBeBoughtBeforeTheGuide) {
    PlayerSave().GuiderStepArray.Add(static_cast<int>(GuideStepEnum::E_Target1));
    ClientMgr::Instance().DebugFinishLevel(1009);
    EnterRestaurant(1010);
    CoinModel::Instance().SetCoin(100'000);
    NewUpGradeUIController::Open();
    Node& window = UIManager::Instance().GetUIWindow("Common/NewUpGradeUI")->Owner();
    Play(0.22f);                                     // the window has popped in
    for (const char* other : {"PurchaseButton", "FoodMaterialToggle"}) {
        Node& button = *window.FindBelow(other);
        TapAt(Screen::Instance().FromNode(button, button.Rect().Center()));
    }
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), 100'000);
    EXPECT_THAT(Follow("guide-decor"), testing::ElementsAre(34, 35, 36));
    EXPECT_EQ(NewUpgradeManager::Instance().GetLevel(14, 1), 1);
}

TEST_F(WindowGuidesTest, AfterTheLastUpgradeLessonAHandPointsAtTheStartButton) {
    PlayerSave().GuiderStepArray.Add(static_cast<int>(GuideStepEnum::E_Target1));
    ClientMgr::Instance().DebugFinishLevel(1009);
    QuietLobby({CheckPlace::CheckLevel8Upgrade, CheckPlace::CheckNewUpgradeDecoration2});
    EnterRestaurant(1010);
    MainUIController::Open()->Init(Scene().lvCollection);
    Until([] { return UIManager::Instance().GetUIWindow("Common/NewUpGradeUI"); });
    Follow("guide-last");
    Until([] { return UIManager::Instance().GetUIWindow("Common/DeliverUI"); });
    Play(1.5f);
    Tap("DeliverUI/__Panel/OKButton");
    Play(2);                                         // a player who hesitates would see it after five seconds
    EXPECT_TRUE(At("MainUI").FindBelow("Hint")->Active());
}

// The game has ended between the purchase and the gem that brings it at once.
TEST_F(WindowGuidesTest, TheLobbyLeadsBackToAnUnfinishedLesson) {
    using enum GuideStepEnum;
    constexpr int tray = 10;
    PlayerSave().GuiderStepArray.Add(static_cast<int>(E_Target1));
    ClientMgr::Instance().DebugFinishLevel(1002);
    QuietLobby({CheckPlace::CheckNewUpgradeDrink});
    EnterRestaurant(1003);
    CoinModel::Instance().SetCoin(1000);
    ASSERT_TRUE(NewUpgradeManager::Instance().GetModel(1).Find(tray)->Buy());
    WorldGuideManager::Instance().SaveStep(E_NewUpgradeTray);
    MainUIController::Open()->Init(Scene().lvCollection);
    Until([] { return WorldGuideManager::Instance().IsRunning(); });
    Play(0.9f);
    TapAt(GuideHole().value());
    EXPECT_FALSE(UIRoot::Instance().mGuideRoot().GetBelow<GuideMask>(false)) << "the shop would open in twice the dark";
    EXPECT_THAT(Follow("guide-again"), testing::ElementsAre(24, 39));
    EXPECT_EQ(NewUpgradeManager::Instance().GetLevel(tray, 1), 1);
}

// The new machine is explained before it is bought, and tried out afterwards.
TEST_F(WindowGuidesTest, TheFirstDrinkUpgradeIsExplained) {
    using enum GuideStepEnum;
    PlayerSave().GuiderStepArray.Add(static_cast<int>(E_Target1));
    ClientMgr::Instance().DebugFinishLevel(1001);
    EnterRestaurant(1002);
    ClientMgr::Instance().IsUpgradeFromFail = true;  // a lost level has led the player here
    NewUpGradeUIController::Open();
    std::vector<int> steps = Follow("guide-drink");
    steps.erase(std::unique(steps.begin(), steps.end()), steps.end());   // taps while the van is on its way repeat a step
    EXPECT_THAT(steps, testing::ElementsAre(20, 21));
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/NewUpGradeUI"));
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), 0);
    EXPECT_TRUE(WorldGuideManager::Instance().IsFinished(E_NewUpgradeDrink_1));
    EXPECT_FALSE(WorldGuideManager::Instance().IsFinished(E_NewUpgradeDrink_2)) << "trying it out comes later, in the lobby";
    EXPECT_FALSE(ClientMgr::Instance().IsUpgradeFromFail);
}

// The buttons that this guide points at are in the dining hall, and so are the list's cells.
TEST_F(WindowGuidesTest, TheFirstNewFloorIsExplained) {
    PlayerSave().GuiderStepArray.Add(static_cast<int>(GuideStepEnum::E_Target1));   // else the save counts as older than the guides
    ClientMgr::Instance().DebugFinishLevel(1012);
    EnterRestaurant(1013);
    UIManager::Instance().HideLoading();
    CheckChain::Instance()->Destroy();     // so that only this guide comes
    MainUIController::Open()->Init(Scene().lvCollection);
    Play(0.5f);
    MainUIController::Instance()->OnClickDressBtn();
    Play(1);
    constexpr auto lesson = GuideStepEnum::E_Decorate_Flow;
    EXPECT_THAT(Follow("guide-floor"), testing::ElementsAreArray(std::vector(4, static_cast<int>(lesson))));
    EXPECT_TRUE(WorldGuideManager::Instance().IsFinished(lesson));
    Node& hall = *UIRoot::Instance().mRoot().FindBelow("GameOut");
    EXPECT_TRUE(hall.FindBelow("Floor_Marble")->Active());
    EXPECT_FALSE(hall.Find("Change_Floor")->Active()) << "its button would lie over the lobby";
    EXPECT_TRUE(At("MainUI").FindBelow("Hint")->Active()) << "the last tap should leave the hand at the start button";
}
