/*
 * Follows the starter pack's window through both of its states: before a payment it sends the
 * player to the shop, and after one it hands over its contents once. The tests stand in for the
 * payment by writing RevenueUSDCents into the save, and then read the gem and bill balances.
 */
#include "engine/ui/Label.h"
#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/economy/BillModel.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/shop/StarterPackModel.h"
#include "game/shop/store/Orders.h"
#include "game/world/ClientMgr.h"
#include "tests/game/level/LevelFixture.h"

struct StarterPackTest : LevelFixture {
    StarterPackTest() { DollConfigManager::InitConfig(); }
};

TEST_F(StarterPackTest, PlayersWhoHavePaidGetItOnce) {
    StarterPackModel& pack = StarterPackModel::Instance();
    EnterRestaurant(1010);
    EXPECT_FALSE(pack.TryOpenDialog(true)) << "too early";
    ClientMgr::Instance().DebugFinishLevel(1011);
    EXPECT_TRUE(pack.TryOpenDialog(true));
    EXPECT_FALSE(pack.TryOpenDialog(true)) << "it was shown just now";
    Clock::Instance().SetUtc(Clock::Instance().UtcNow() + 24 * 3'600'000LL);
    EXPECT_TRUE(pack.TryOpenDialog(true)) << "it should open each day";
    Play(0.5f);
    Pictures("starter-go");
    // A whole day: 24 * 60 minutes.
    EXPECT_EQ(At("StarterPack/__Panel/Goods").Child(1)->Find("Text")->Get<Label>()->Text(), "1440min");
    EXPECT_FALSE(pack.GetReward());
    WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_BoostStore);   // the player knows the shop
    Tap("StarterPack/__Panel/GoButton");
    Play(0.5f);
    // Written while the shop is still open, so that the next opening of the pack has a
    // CollectButton where GoButton was.
    StorageManager::Instance().GetStorage<StorageCommon>().RevenueUSDCents = 99;   // the player buys something
    Tap("StoreUINew/CloseButton");
    Play(0.5f);
    // The pack was already opened on this day, but the daily limit seen above does not stop this
    // call.
    EXPECT_TRUE(pack.TryOpenDialog(false));
    Play(0.5f);
    Pictures("starter");
    Tap("StarterPack/__Panel/CollectButton");
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 60);
    EXPECT_EQ(BillModel::Instance().BillNumber(), 40);
    EXPECT_FALSE(pack.GetReward());
    EXPECT_FALSE(pack.CheckIfCanOpen(false));
    Play(3);
    Pictures("starter-got");
    // GetReward has just refused a second time, but an order goes past that check and adds another
    // 60 gems to the first 60.
    Orders::Instance().GiveFree({.ShopItemId = pack.GetFitConfig()->ShopItemId});
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 120) << "a late order without its note should bring the contents once more";
}

TEST_F(StarterPackTest, AnOwnedOutfitIsReplacedByItsPrice) {
    PlayerSave().RoleData.Gender = 1;
    PlayerSave().RoleData.CreatedTime = 1;
    RoleManager::Instance().AddSuit(1909);
    StorageManager::Instance().GetStorage<StorageCommon>().RevenueUSDCents = 99;
    ASSERT_TRUE(StarterPackModel::Instance().TryOpenDialog(false));
    Play(0.5f);
    Pictures("starter-owned");
    Tap("StarterPack/__Panel/CollectButton");
    // 40 bills come with the pack, as in the test above, and 60 more take the place of the outfit.
    EXPECT_EQ(BillModel::Instance().BillNumber(), 40 + 60);
}
