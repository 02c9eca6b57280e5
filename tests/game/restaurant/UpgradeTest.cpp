// The upgrade shop: buying, the delivery, and the effect in the kitchen.
#include "engine/ui/ScrollView.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/lobby/MainUIController.h"
#include "game/restaurant/NewUpGradeUIController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/NewUpgradeShopModel.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/ui/EventDispatcher.h"
#include "game/ui/widgets/RedPointCenter.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/config/ChangedTables.h"
#include "tests/game/level/LevelFixture.h"

// Puts the player into the lobby of restaurant 1 at level 1011, with 2000 coins and an upgrade
// button to tap. The grill's first step costs 400 coins and comes at once; the second costs 900
// and takes a minute. The sums in the tests follow from that: 2000 - 400 = 1600, then 1600 - 900 =
// 700.
struct UpgradeTest : LevelFixture {
    static constexpr int grill = 21, grillArea = 11;

    UpgradeTest() {
        ClientMgr::Instance().DebugFinishLevel(1010);
        QuietLobby();
        MapConfigManager::Instance().GetMapConfigSet(1);
        // The row is changed before the restaurant is entered. A shop model that exists already
        // keeps its items until it is set up again, as the test with many items does.
        ChangeRows<UpgradeConfig>("map1configs", "upgrade", [](auto& rows) {
            for (UpgradeConfig& row : rows)
                if (row.Id == grill && row.Level == 1) row.DeliverTime = 0;   // only the later steps take time to be delivered
        });
        EnterRestaurant(1011);
        MainUIController::Open()->Init(Scene().lvCollection);
        CoinModel::Instance().SetCoin(2000);
        Play(3);
    }
    // Looks the item up on each call, so no test holds on to one across Init or Replace. The id
    // must be in the shop of restaurant 1, since the result of Find is not checked.
    static NewUpgradeShopItemModel& Item(int id = grill) { return *NewUpgradeManager::Instance().GetModel(1).Find(id); }
    // Moves the clock without playing a frame, so what is due is noticed only when the game next
    // looks. A negative number sets the clock back.
    static void Wait(int seconds) { Clock::Instance().SetUtc(Clock::Instance().UtcNow() + seconds * 1000LL); }
    // Not a mere question: it also closes the windows that would keep the delivery from being
    // shown.
    static bool IsDeliveryShown() {                   // a better reputation also brings presents
        for (const char* other : {"Common/CommonGetRewardNew", "Common/ReputationUI"}) UIManager::Instance().CloseWindow(other);
        return UIManager::Instance().GetUIWindow("Common/DeliverUI");
    }
    const std::string panel = "NewUpGradeUI/__Panel/";
};

TEST_F(UpgradeTest, AGrillIsBoughtDeliveredUnpackedAndCookedOn) {
    EXPECT_EQ(Item().Level, 0) << "the first one is there from the start";
    Tap("MainUI/RightBottomUI/UpgradeButton");
    Play(0.6f);
    Pictures("upgrades");
    Tap(panel + "RightDetailGroup/BottomGroup/PurchaseButton");   // comes at once
    Frames(2);
    EXPECT_EQ(Item().Level, 1);
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), 1600);
    Play(0.2f);
    Picture("upgraded.png");
    EXPECT_TRUE(At(panel + "CookerCellScrollView/Viewport/Content").Child(0)->Find("vfx_light")->Active()) << "the grill shines";
    // Pays 900 of the 1600 coins. The level stays at 1 until the delivery arrives.
    Item().Buy();                                     // the next one takes a minute
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), 700);
    EXPECT_FALSE(Item().Buy()) << "one at a time";
    EXPECT_EQ(Item().Level, 1);
    Play(1.2f);
    Picture("upgrade-sending.png");
    Tap(panel + "ToggleGroup/FacilityToggle");
    Frames(2);
    Picture("upgrade-room.png");
    Tap(panel + "CloseButton");
    EXPECT_TRUE(At("MainUI/RightBottomUI/UpgradeButton/UpgradeCountDown").Active());
    // The first tap comes as soon as the window is there and must not close it; the second, after
    // 1.2 seconds, does. The eight seconds that follow give the lobby time to show the window
    // again by mistake.
    auto unpack = [this] {
        Until([] { return IsDeliveryShown(); });
        Tap("DeliverUI/__Panel/OKButton");
        EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/DeliverUI")->IsClosing()) << "the player must see it first";
        Play(1.2f);
        Pictures("delivered");
        Tap("DeliverUI/__Panel/OKButton");
        Play(0.5f);
        for (int second = 0; second < 8; ++second, Play(1)) EXPECT_FALSE(IsDeliveryShown()) << "it must be shown only once";
    };
    unpack();                                         // what came at once
    // The second step is still on its way while the first is unpacked.
    EXPECT_GT(NewUpgradeManager::Instance().GetLastTime(), 0);

    // Cleared here, so that only the arrival of the second step can set it again.
    RedPointCenter::Instance().Set("newupgrade", 0);
    // One second more than the delivery takes.
    Wait(61);
    unpack();
    EXPECT_TRUE(RedPointCenter::Instance().Get("newupgrade")) << "the player is in the lobby, and there is more to buy";
    EXPECT_EQ(Item().Level, 2);
    StartLevel();
    // The level takes the machine from the same save: the grill's area has the level that was
    // bought.
    EXPECT_EQ(level->AreaLevels[grillArea], 2);
}

// With more food than the window has room for.
TEST_F(UpgradeTest, LockedItemsComeLastAndTheRecommendedOneIsVisible) {
    // Copies the patty's first rows to ten new items, 900 to 909. Those with an odd number are
    // unlocked from level 1001 on, those with an even number stay locked until 1900, so the two
    // kinds alternate in the table and only sorting can separate them.
    constexpr int patty = 23, count = 10;
    ChangeRows<UpgradeConfig>("map1configs", "upgrade", [](auto& rows) {
        // The copies are collected apart, because adding to `rows` inside the loop over it would
        // invalidate the loop.
        std::vector<UpgradeConfig> more;
        for (int i = 0; i < count; ++i)
            for (UpgradeConfig row : rows) {
                if (row.Id != patty || row.Level > 1) continue;
                row.Id = 900 + i;
                row.UnlockLevelId = i % 2 ? 1001 : 1900;
                row.RecommendPriority = 50 + i;
                more.push_back(row);
            }
        rows.insert(rows.end(), more.begin(), more.end());
    });
    NewUpgradeShopModel& shop = NewUpgradeManager::Instance().GetModel(1);
    // The items were made from the table before the change, so they are thrown away and made
    // again.
    shop.ShopItemList.clear();
    shop.Init();
    Tap("MainUI/RightBottomUI/UpgradeButton");
    Play(1.5f);                                      // the list glides
    Pictures("upgrades-many");
    bool locked = false;
    Node& food = At(panel + "FoodMaterialCellScrollView/Viewport/Content");
    for (Node* cell : food.Children()) {
        bool now = cell->Find("LockGroup")->Active();
        // Fails at the first unlocked cell that follows a locked one.
        EXPECT_FALSE(locked && !now);
        locked = now;
        // A recommended cell must lie in the visible part of the list, where it can be tapped.
        EXPECT_TRUE(!cell->Find("RecommendGroup")->Active() || CanTap(*cell));
    }
    // Without a locked cell the check of the order would prove nothing.
    EXPECT_TRUE(locked);
    // Scrolls to the bottom, where the first cell is out of reach. Changing to the other tab and
    // back must undo that.
    At(panel + "FoodMaterialCellScrollView").Get<ScrollView>()->SetVertical(0);
    Frames(1);
    EXPECT_FALSE(CanTap(*food.Child(0)));
    for (const char* tab : {"CookerToggle", "FoodMaterialToggle"}) {
        Tap(panel + "ToggleGroup/" + tab);
        Frames(2);
    }
    EXPECT_TRUE(CanTap(*food.Child(0))) << "a page that is opened again begins at its top";
}

// The lobby had no time yet to show the player what was delivered.
TEST_F(UpgradeTest, ALevelStartedAtOnceUsesTheNewUpgrade) {
    // Starting a level needs energy.
    EnergyModel::Instance().SetEnergy(5);
    NewUpGradeUIController* shop = NewUpGradeUIController::Open();
    // The taps come at about 0.3 and 0.6 seconds. The shop takes them from half a second on, so
    // only the second one buys.
    for (int bought : {0, 1}) {                      // the first tap was meant for the lobby
        Play(0.3f);
        Tap(panel + "RightDetailGroup/BottomGroup/PurchaseButton");
        EXPECT_EQ(Item().Level, bought);
    }
    shop->Close();
    // Begins the level straight from the shop, before the delivery window had a chance to open.
    EnterGamePreController::Begin(*level, {}, "-1");
    Until([this] { return Scene().IsStart(); });
    EXPECT_EQ(level->AreaLevels[grillArea], 1);
}

// The shop takes taps from half a second on, which is when it is closing here.
TEST_F(UpgradeTest, NothingIsBoughtInAShopThatIsClosing) {
    NewUpGradeUIController* shop = NewUpGradeUIController::Open();
    Play(0.45f);
    shop->Close();
    // 0.45 + 0.07 = 0.52 seconds after the opening: the shop would take taps by now, but it is
    // already closing.
    Play(0.07f);
    Tap(panel + "RightDetailGroup/BottomGroup/PurchaseButton");
    EXPECT_EQ(Item().Level, 0);
}

// After a start, a level may still wait for its tables when something else asks for the machines.
TEST_F(UpgradeTest, ALevelThatWaitsForItsTablesHasTheBoughtMachines) {
    // Written straight into the save, as if bought earlier, before anything has asked for the shop
    // of restaurant 2.
    ClientMgr::Instance().GetStorageCookUpgradeData(2).UpgradeLevels.Set("31", 1);   // the woks
    LevelCollection next;
    next.PrepareInit(2001, 0, {}, {});
    // This is the other request for the machines, between the level's preparation and its tables.
    NewUpgradeManager::Instance().GetModel(2);
    EXPECT_EQ(next.AreaLevels[13], 1);
}

// A lesson needs something to buy, or it is skipped; and nobody may buy that earlier, since the lesson pays for it.
TEST_F(UpgradeTest, WhatALessonGivesIsForSaleFromItsLevelOn) {
    for (auto [level, id] : {std::pair(1002, 22), {1003, 10}, {1006, 21}, {1010, 14}}) {
        // An item's next step is for sale from its unlock level plus the delay of that step. For
        // the grill, 21, the sum must be exactly 1006: a higher one would leave the lesson nothing
        // to sell, a lower one would let the player buy it first.
        const NewUpgradeShopItemModel& item = Item(id);
        EXPECT_GT(item.MaxLevel, 0) << id;
        EXPECT_EQ(item.UnlockLevelId + item.StaticDataNext->UnlockDelay, level) << id;
    }
}

// Before it was sold, the second plate came for free with this level.
TEST_F(UpgradeTest, ThePlateIsFreeIfItWasNotBought) {
    EXPECT_EQ(Item(10).Level, 1);
}

TEST_F(UpgradeTest, TheGemShopLeadsBackToTheUpgrades) {
    WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_BoostStore);   // the player knows the store
    Tap("MainUI/RightBottomUI/UpgradeButton");
    Play(0.6f);
    // The first step arrives at once and the second is under way, which is what brings up the
    // buttons to speed it up.
    Item().Buy();
    Item().Buy();
    Play(1.2f);
    // With no gems the tap leads to the store and not to the end of the delivery.
    DiamondModel::Instance().SetDiamondNumber(0);
    const std::string speed = panel + "RightDetailGroup/BottomGroup/DeliverSpeedGroup/";
    // There are two buttons for the same purpose, one for the layout with a video button beside it
    // and one for the layout without. Only the one that is shown can be tapped.
    const std::string now = speed + (CanTap(speed + "VideoButton") ? "ImmediatelyFinishButton" : "ImmediatelyFinish_NoVideo_Button");
    Tap(now);
    Play(0.6f);
    Tap("StoreUINew/CloseButton");
    Play(0.6f);
    EXPECT_TRUE(CanTap(now));
    // Closing the store without buying must leave the delivery as it was.
    EXPECT_TRUE(Item().Sending);
}

// The button that speeds up a delivery for gems appears where the price in coins was.
TEST_F(UpgradeTest, ADoubleTapDoesNotSpeedUpTheDelivery) {
    Tap("MainUI/RightBottomUI/UpgradeButton");
    Play(0.6f);
    Item().Buy();
    Play(1.2f);
    DiamondModel::Instance().SetDiamondNumber(100);
    // A point on the screen and not a node, because the button at that place is replaced by
    // another one.
    Vec2 finger = Screen::Instance().FromNode(At(panel + "RightDetailGroup/BottomGroup/PurchaseButton"), {-80, 0});
    // Quick taps in a row, as from a player who still means the purchase. None of them may spend
    // gems.
    for (int tap = 0; tap < 3; ++tap) TapAt(finger);
    EXPECT_TRUE(Item().Sending);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 100);
    // After this pause the same point works, which shows that the taps above did hit the button
    // and were held back.
    Play(0.6f);
    TapAt(finger);
    EXPECT_FALSE(Item().Sending);
}

// A delivery is in the save, so it arrives on every device that has this save.
TEST_F(UpgradeTest, WhatArrivesWhileTheGameIsClosedIsSeenAndCountedOnce) {
    ASSERT_TRUE(Item().Buy());
    ASSERT_TRUE(Item().Buy());
    // The save is taken while the second step is under way and 700 coins are left. Each round
    // starts from this text, so the second one knows nothing of what the first has shown.
    std::string save = StorageManager::Instance().ToJson();
    Wait(3600);
    for (int device = 0; device < 2; ++device) {
        ASSERT_TRUE(StorageManager::Instance().Replace(save, 1));
        NewUpgradeManager::Instance().Init();
        // The step counts as soon as the manager has read the save, before the lobby has shown it.
        EXPECT_EQ(NewUpgradeManager::Instance().GetLevel(grill, 1), 2);
        NewUpgradeManager::Instance().Refresh(1);
        EXPECT_EQ(Item().Level, 2);
        // The arrival costs nothing more: both steps were paid for before the save was written.
        EXPECT_EQ(CoinModel::Instance().CoinNumber(), 700);
        Until([] { return IsDeliveryShown(); });
        UIManager::Instance().CloseWindow("Common/DeliverUI");
        for (int second = 0; second < 8; ++second, Play(1)) EXPECT_FALSE(IsDeliveryShown());
    }
}

// The first step costs 400 coins and the player has 100. Diamonds make up for the other 300, and
// the purchase then uses up all coins.
TEST_F(UpgradeTest, DiamondsReplaceMissingCoins) {
    CoinModel::Instance().SetCoin(100);
    DiamondModel::Instance().SetDiamondNumber(1000);
    Tap("MainUI/RightBottomUI/UpgradeButton");
    Play(0.6f);
    Tap(panel + "RightDetailGroup/BottomGroup/PurchaseButton");
    Play(0.6f);
    Picture("upgrade-short.png");
    EXPECT_EQ(Item().Level, 0);
    Tap("ResourceAbsentUI/__Panel/PurchaseButton");
    Play(0.6f);
    EXPECT_EQ(Item().Level, 1);
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), 0);
    EXPECT_LT(DiamondModel::Instance().DiamondNumber(), 1000);
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/NewUpGradeUI")) << "the player may go on buying";
}

// Follows the grill from no delivery at all to one that is finished for diamonds, with refusals in
// between that must change nothing.
TEST_F(UpgradeTest, OnlyADeliveryUnderWayCanBeSpedUp) {
    DiamondModel::Instance().SetDiamondNumber(10);
    EXPECT_FALSE(Item().Finish(0));
    Item().AddTime(1'000'000);
    EXPECT_EQ(Item().Level, 0);
    // 1299 - 400 = 899, one coin less than the 900 for the second step.
    CoinModel::Instance().SetCoin(1299);
    EXPECT_TRUE(Item().Buy());
    EXPECT_FALSE(Item().Buy()) << "a coin is missing";
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), 899);
    CoinModel::Instance().SetCoin(900);
    EXPECT_TRUE(Item().Buy());
    // Takes half a minute off the delivery of 60 seconds.
    Item().AddTime(30'000);
    EXPECT_EQ(Item().LeftTime(), 30'000);
    Wait(-1000);                                      // the clock was set back
    // However far the clock goes back, no more than the full minute may be left, or the player
    // would wait longer than was promised.
    EXPECT_LE(Item().LeftTime(), 60'000);
    Item().Refresh();
    Wait(20);
    // After the refresh the time runs on from the new clock: 60 - 20 = 40 seconds at the most.
    EXPECT_LE(Item().LeftTime(), 40'000);
    // Costs 2 of the 10 diamonds. The second call finds nothing under way and takes none, so 8 are
    // left.
    EXPECT_TRUE(Item().Finish(2));
    EXPECT_FALSE(Item().Finish(2)) << "a second tap";
    EXPECT_EQ(Item().Level, 2);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 8);
    // An id that is not in the shop gives -1, while 0 is the level of an item that is there but
    // was not upgraded.
    EXPECT_EQ(NewUpgradeManager::Instance().GetLevel(999, 1), -1);
    EXPECT_FALSE(NewUpgradeManager::Instance().CanUpgrade(31, 2)) << "an item of another restaurant, where the player has won nothing";
}
