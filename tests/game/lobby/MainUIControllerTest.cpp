#include "game/lobby/MainUIController.h"

#include "engine/draw/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/config/BonusTables.h"
#include "game/config/Rewards.h"
#include "game/config/Text.h"
#include "game/core/ServerClock.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EffectManager.h"
#include "game/economy/EnergyModel.h"
#include "game/economy/TopUIController.h"
#include "game/meta/bonus/DailyBonusModel.h"
#include "game/meta/dailytask/DailyTaskModel.h"
#include "game/restaurant/NewUpGradeUIController.h"
#include "game/restaurant/ReputationManager.h"
#include "game/restaurant/ReputationModel.h"
#include "game/restaurant/RestaurantView.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/shop/store/Orders.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIRoot.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/level/LevelFixture.h"

struct MainUIControllerTest : LevelFixture {
    MainUIControllerTest() { QuietLobby(); }
    void EnterLobby(int levelId) {
        EnterRestaurant(levelId);
        MainUIController::Open()->Init(Scene().lvCollection);
        EnergyModel::Instance().SetEnergy(5);
        Play(0.5f);
    }
    static StorageCook& Save() { return PlayerSave(); }
};

TEST_F(MainUIControllerTest, HidesUnderWindowsAndComesBack) {
    EnterLobby(1001);
    Pictures("lobby");
    EffectManager::Instance().FlyCoins({}, {1, 1}, 1, 200);
    EXPECT_EQ(UIRoot::Instance().UIEffect().ChildCount(), 0) << "they would fly over the window";
    Tap("MainUI/RightTopUI/SetButton");
    Play(1.5f);
    EXPECT_EQ(CanvasGroup::AlphaOf(At("MainUI")), 1) << "the coins would vanish on their way";
    Play(1);
    EXPECT_EQ(CanvasGroup::AlphaOf(At("MainUI")), 0);
    Tap("Set/__Panel/CloseButton");
    Play(0.5f);
    EXPECT_EQ(CanvasGroup::AlphaOf(At("MainUI")), 1);
    Play(6);
    EXPECT_TRUE(At("MainUI/RightBottomUI/Hint").Active()) << "a player who hesitates is shown the way";
    Picture("lobby-hint.png");
    Tap("MainUI/RightBottomUI/StartButton");
    Until([this] { return Scene().IsStart(); });
    EXPECT_FALSE(MainUIController::Instance()) << "it would lie below the level, and listen on";
}

// A bar in the corner shows what flies in a window without one. In the lobby it would cover the shop's button.
TEST_F(MainUIControllerTest, ItsOwnBarIsBackWithIt) {
    EnterLobby(1001);
    UIWindow* settings = UIManager::Instance().OpenWindow("Common/Set", UIWindowType::Normal);
    Play(0.5f);
    EffectManager::Instance().FlyReward(DiamondReward, 5, {}, 1);
    Play(1.2f);
    EXPECT_TRUE(UIRoot::Instance().UIEffect().Find("TopUI"));
    settings->Close();
    Play(0.2f);
    EXPECT_FALSE(UIRoot::Instance().UIEffect().Find("TopUI"));
    EXPECT_TRUE(At("MainUI/TopRoot/TopUI").Shown());
}

TEST_F(MainUIControllerTest, StaysHiddenIfAWindowIsAlreadyOpen) {
    EnterRestaurant(1004);
    UIWindow* shop = NewUpGradeUIController::Open();
    MainUIController::Open();
    EXPECT_EQ(CanvasGroup::AlphaOf(At("MainUI")), 0);
    EXPECT_TRUE(shop->Owner().GetBelow<TopUIController>()->Owner().Shown()) << "the player sees what they can afford";
    shop->Close();
    Play(0.5f);
    EXPECT_EQ(CanvasGroup::AlphaOf(At("MainUI")), 1);
}

// Behind the wall it isn't drawn.
TEST_F(MainUIControllerTest, TheRestaurantIsThereAgainWhenTheWardrobeFades) {
    DollConfigManager::InitConfig();
    Save().RoleData.CreatedTime = 1;
    Save().RoleData.Gender = 2;
    Save().RoleData.RoleName = "Anna";
    EnterLobby(1001);
    Play(0.5f);
    const Node& restaurant = ::Scene::Instance().FindFirst<RestaurantView>()->Owner();
    for (float seconds : {0.1f, 1.0f}) {             // the first time before the wall covers it
        Tap("MainUI/LeftTopUI/HeadGroup");
        Play(seconds);
        EXPECT_EQ(restaurant.Shown(), seconds < 0.2f);
        Tap("DressUI/Root/CloseButton");
        for (int frame = 0; frame < 30; ++frame, Frames()) EXPECT_TRUE(restaurant.Shown());
    }
}

TEST_F(MainUIControllerTest, TheMapButtonAppearsWithEnoughKeys) {
    ClientMgr::Instance().DebugFinishLevel(1010);
    const std::string world = "MainUI/LeftBottomUI/ResidentGroup/WorldButton";
    Save().FragmentCount = 9;
    EnterLobby(1011);
    EXPECT_FALSE(At(world).Active());
    Save().FragmentCount = 10;
    MainUIController::Instance()->Init(Scene().lvCollection);
    EXPECT_TRUE(At(world).Active());
    EXPECT_EQ(RedPointCenter::Instance().Get("world"), 1);
    Pictures("lobby-world");
    for (int open : {2, 3}) Save().UpgradeData.MapUnlockOrder.Add(open);
    MainUIController::Instance()->Init(Scene().lvCollection);
    EXPECT_TRUE(At(world).Active());
    EXPECT_EQ(RedPointCenter::Instance().Get("world"), 1) << "the player has not cooked in the newest yet";
    ClientMgr::Instance().DebugFinishLevel(3001);
    MainUIController::Instance()->Init(Scene().lvCollection);
    EXPECT_EQ(RedPointCenter::Instance().Get("world"), 0) << "the next one is still being built";
}

TEST_F(MainUIControllerTest, ArrowsShowWhereALongListContinues) {
    EnterLobby(1006);
    Node& list = At("MainUI/LeftUI/ScrollView");
    auto arrows = [this] { return std::pair(At("MainUI/LeftUI/LeftUp").Active(), At("MainUI/LeftUI/LeftDown").Active()); };
    EXPECT_EQ(arrows(), std::pair(false, false));
    Screen::Instance().SetSize(1000, 750);
    for (int i = 0; i < 5; ++i) Templates::Instance().Make("UI/Common/TileButton", list.Find("Content"));
    Frames(3);
    EXPECT_EQ(arrows(), std::pair(false, false)) << "in a narrow window, tiles are smaller";
    Screen::Instance().SetSize(1334, 750);
    Frames(3);
    EXPECT_EQ(arrows(), std::pair(false, true));
    Picture("lobby-full.png");
    Drag(list, {0, 130});
    Play(0.5f);
    EXPECT_TRUE(arrows().first);
}

// The list cuts off whatever lies outside it.
TEST_F(MainUIControllerTest, WhatATaskHasGainedFitsBesideItsButton) {
    EnterLobby(1011);
    Node& list = At("MainUI/LeftUI/ScrollView");
    Node& panel = *list.FindBelow("TaskProgress")->Child(0);
    Rect all = panel.ToWorld().MapBounds(panel.Rect());
    EXPECT_EQ(all.Intersection(list.ToWorld().MapBounds(list.Get<Mask>()->Area())).Size().x, all.Size().x);
}

TEST_F(MainUIControllerTest, WhatATaskHasGainedWaitsUntilTheLobbyIsSeen) {
    ClientMgr::Instance().DebugFinishLevel(1010);
    EnterLobby(1011);
    const Node& panel = *At("MainUI/LeftUI/ScrollView").FindBelow("TaskProgress")->Child(0);
    auto gain = [] {
        DailyTaskModel::Instance().CheckData();
        Save().LastTaskVavorevProgress.Set(0, Save().LastTaskVavorevProgress[0] + 1);
        EventDispatcher::Raise(DailyTaskProgressEvent{});
    };
    auto shownAfter = [&](const char* window) {
        gain();
        UIManager::Instance().OpenWindow(window, UIWindowType::Normal);
        Play(4);
        EXPECT_NE(panel.FindBelow("Number")->Get<Label>()->Text(), "") << "an empty bar would be seen while the lobby comes and goes";
        UIManager::Instance().CloseWindow(window);
        Play(0.5f);
        return panel.ActiveInTree();
    };
    EXPECT_TRUE(shownAfter("Common/Set"));
    Play(3);
    EXPECT_FALSE(panel.Active());
    EXPECT_FALSE(shownAfter("Common/DailyTask")) << "this window has told it";
    ClientMgr::Instance().SetInGame(true);           // the view is still on its way to the hall
    DailyTaskModel::Instance().LastNotifyProgress = {};
    gain();
    for (int frame = 0; frame < 240; ++frame) {      // slow pictures keep the wipe closed
        UIRoot::Instance().Wipe()->Close();
        Frames();
    }
    EXPECT_TRUE(panel.Active());
    Play(3.5f);
    EXPECT_FALSE(panel.Active());
}

TEST_F(MainUIControllerTest, TilesWithRewardsComeFirst) {
    ClientMgr::Instance().DebugFinishLevel(1010);
    EnterLobby(1011);
    auto tiles = [this] {
        MainUIController::Instance()->SetButtonsActive();
        std::string names;
        for (Node* tile : At("MainUI/LeftUI/ScrollView").Find("Content")->Children()) names += tile->Name() + " ";
        return names;
    };
    EXPECT_EQ(tiles(), "SignInButton TaskButton RovaButton ");
    DailyBonusModel::Instance().ClaimBonus(1);
    EXPECT_EQ(tiles(), "TaskButton RovaButton SignInButton ");
    DailyTaskModel& tasks = DailyTaskModel::Instance();
    tasks.CheckData();
    for (int slot = 0; slot < DailyTaskModel::Slots; ++slot) {
        Save().LastTaskVavorevProgress.Set(static_cast<size_t>(slot), tasks.GetTask(slot)->Count);
        EXPECT_TRUE(tasks.ClaimDailyTaskReward(slot, tasks.GetTask(slot)->Id));
    }
    EXPECT_EQ(tiles(), "RovaButton TaskButton SignInButton ");
}

// On the map, nothing calls Init.
TEST_F(MainUIControllerTest, TilesHaveTheirPlacesFromTheStart) {
    ClientMgr::Instance().DebugFinishLevel(1030);
    DailyBonusModel::Instance().ClaimBonus(1);
    EnterRestaurant(1031);
    MainUIController* lobby = MainUIController::Open();
    auto last = [this] { return At("MainUI/LeftUI/ScrollView").Find("Content")->Children().back()->Name(); };
    ASSERT_TRUE(At("MainUI/LeftUI/ScrollView").FindBelow("HourlyBonusButton"));
    EXPECT_EQ(last(), "SignInButton");
    Play(2);
    lobby->SetButtonsActive();
    EXPECT_EQ(last(), "SignInButton");
}

TEST_F(MainUIControllerTest, AnEarnedPackIsCalledAPresent) {
    ClientMgr::Instance().DebugFinishLevel(1010);
    EnterLobby(1011);
    Node& pack = *At("MainUI/RightUI/ScrollView").Find("Content")->Find("StarterPackButton");
    EXPECT_EQ(pack.Find("Text")->Get<Label>()->Text(), Text("UI_lobby_offer"));
    StorageManager::Instance().GetStorage<StorageCommon>().RevenueUSDCents = 99;
    EventDispatcher::Raise(RefreshPurchaseStoreEvent{});
    Play(0.5f);
    EXPECT_TRUE(pack.ActiveInTree());
    EXPECT_EQ(pack.Find("Text")->Get<Label>()->Text(), Text("UI_lobby_present"));
}

TEST_F(MainUIControllerTest, OtherRestaurantsAlwaysShowTheMapButton) {
    Save().UpgradeData.MapUnlockOrder.Add(2);
    EnterLobby(2001);
    EXPECT_TRUE(At("MainUI/LeftBottomUI/ResidentGroup/WorldButton").Active());
    EXPECT_EQ(RedPointCenter::Instance().Get("world"), 0) << "the player is in the newest already";
}

TEST_F(MainUIControllerTest, UpgradesRaiseTheReputation) {
    EnterLobby(1004);
    ClientMgr::Instance().GetStorageCookUpgradeData(1).UpgradeLevels.Set("21", 1);
    ReputationManager::Instance().OnChange();
    Until([] { return UIManager::Instance().GetUIWindow("Common/ReputationUI"); });
    TapAt({3, 3});                                   // ignored: this early it was meant for the lobby
    Play(0.3f);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 5) << "booked before it is shown";
    Pictures("reputation");
    UIManager::Instance().CloseAllWindows();
    Play(10);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 5);

    ReputationModel& model = *ReputationManager::Instance().GetModel(1);
    EXPECT_EQ(model.Level, 1);
    EXPECT_EQ(model.TakeIncome(), 0);
    ServerClock::Instance().ContinueFrom(Clock::Instance().UtcNow());
    ServerClock::Instance().NoteNoAnswer();          // restaurants earn without it, too
    for (int hours : {1, 5}) {                       // income doesn't accumulate
        Clock::Instance().SetUtc(Clock::Instance().UtcNow() + hours * 3'600'000LL);
        EXPECT_EQ(model.TakeIncome(), 10);
        EXPECT_EQ(model.TakeIncome(), 0);
    }
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), 20);

    Tap("MainUI/LeftTopUI/ReputationGroup");
    Play(0.5f);
    for (bool shown : {true, false}) {               // a second tap hides what is said about the bar
        Tap("ReputationUI/__Panel/Side/GrowProgressbar");
        Play(0.5f);
        EXPECT_EQ(UIManager::Instance().GetUIWindow("Common/TipBox") != nullptr, shown);
        if (shown) Pictures("reputation-bar");
    }
    Tap("ReputationUI/__Panel/HelpButton");
    Play(0.6f);
    Pictures("reputation-help");
    Tap("ReputationUI/__Panel/HelpGroup");
    Play(0.5f);
    EXPECT_TRUE(CanTap("ReputationUI/__Panel/HelpButton"));

    int seen = 0;
    for (int better : {2, 3, 4}) {
        if (!model.HasReward()) seen = model.ShowCurExp();
        ClientMgr::Instance().GetStorageCookUpgradeData(1).UpgradeLevels.Set("21", better);
        ReputationManager::Instance().OnChange();
    }
    EXPECT_TRUE(model.HasReward());
    EXPECT_EQ(model.ShowCurExp(), seen) << "the bar doesn't fall back before it rises to the next star";
}

// Two stars at once: the second may have to wait for the player's next visit, but can be collected before.
TEST_F(MainUIControllerTest, AnUncollectedStarHasARedDot) {
    EnterLobby(1004);
    Node& badge = At("MainUI/LeftTopUI/ReputationGroup/Reminder");
    EXPECT_FALSE(badge.Active());
    for (const char* better : {"21", "23", "10"}) ClientMgr::Instance().GetStorageCookUpgradeData(1).UpgradeLevels.Set(better, 3);
    ReputationManager::Instance().OnChange();
    ReputationModel& model = *ReputationManager::Instance().GetModel(1);
    ASSERT_GT(model.Level, 1);
    while (model.HasReward()) {
        Frames(2);
        EXPECT_TRUE(badge.Active());
        Pictures("lobby-star");
        model.TakeReward();
    }
    Frames(2);
    EXPECT_FALSE(badge.Active());
}

// The star was due when the player left for another restaurant.
TEST_F(MainUIControllerTest, AMissedStarIsShownOnReturn) {
    EnterLobby(1004);
    ClientMgr::Instance().GetStorageCookUpgradeData(1).UpgradeLevels.Set("21", 1);
    Play(3);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/ReputationUI"));
    MainUIController::Instance()->Init(Scene().lvCollection);
    Until([] { return UIManager::Instance().GetUIWindow("Common/ReputationUI"); });
    Play(3);
    Pictures("reputation-present");
    Until([] { return !UIManager::Instance().GetUIWindow("Common/ReputationUI"); });   // by itself
}
