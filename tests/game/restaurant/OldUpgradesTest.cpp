// The older upgrade shop, in a kitchen that has the newer one: no restaurant uses the older one yet.
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/oldupgrades/UpgradeBoardController.h"
#include "game/restaurant/oldupgrades/UpgradeCookerController.h"
#include "game/world/RestaurantModel.h"
#include "tests/game/level/LevelFixture.h"

struct OldUpgradesTest : LevelFixture {};

TEST_F(OldUpgradesTest, AnUpgradeIsPaidForAndComesAtOnce) {
    ClientMgr::Instance().DebugFinishLevel(1010);
    EnterRestaurant(1011);
    EXPECT_FALSE(UpgradeCookerController::HasShop(1)) << "no restaurant may have both shops";
    constexpr int grill = 21;
    UpgradeShopModel shop(1);
    // The item belongs to the shop model, so the pointer is good only as long as `shop` exists.
    UpgradeShopItemModel* item = shop.Find(grill);
    ASSERT_TRUE(item && !item->IsComplete());
    EXPECT_TRUE(UpgradeShopModel::HasNewItem(1));

    UIManager::Instance().OpenWindow<UpgradeCookerController>("Common/UpgradeCooker", UIWindowType::Fixed,
                                                              [](auto& window) { window.Init(1, 1011); });
    Play(2);
    Pictures("old-upgrades");
    // Opening the window is what marks the items as seen.
    EXPECT_FALSE(UpgradeShopModel::HasNewItem(1)) << "the player has seen them";

    // Diamonds make up for missing coins.
    CoinModel::Instance().SetCoin(item->CastCoin - 1);
    DiamondModel::Instance().SetDiamondNumber(5);
    // Kept as a number, because the purchase is checked against the level before it.
    int level = item->Level;
    UpgradeDetailModel detail(*item, *shop.Tables);
    // One coin is missing and costs one diamond: 5 - 1 = 4 are left, and no coins.
    EXPECT_EQ(detail.UseDiamond, 1);
    Node* cells = &At("UpgradeCooker/__Body/Items");
    // The window shows its cells in the order of ShopItemList, so the item's index there is also
    // the index of its cell.
    auto place = std::ranges::find(shop.ShopItemList, item, [](auto& each) { return each.get(); }) - shop.ShopItemList.begin();
    Tap(*cells->Child(static_cast<int>(place)));
    Play(0.6f);
    Pictures("old-upgrade");
    Tap("UpgradeUI/__Panel/Buttons/UpgradeButton");
    Play(0.5f);
    // Spending diamonds in place of coins has to be confirmed.
    Tap("Notice/__Panel/OkButton");
    Play(0.5f);
    // Both shops share the saved levels, so the newer manager knows of this purchase.
    EXPECT_EQ(NewUpgradeManager::Instance().GetLevel(grill, 1), level + 1);
    EXPECT_EQ(CoinModel::Instance().CoinNumber(), 0);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 4);

    // Every item has to be at its highest level for the board to show the star.
    for (auto& each : shop.ShopItemList) each->SaveLevel(each->MaxLevel);
    EXPECT_TRUE(UpgradeShopModel::IsAll3Star(1));
    Node& board = UpgradeBoardController::Make(UIRoot::Instance().mRoot(), 1, RestaurantState::Unlocked, 20, 3)->Owner();
    EXPECT_TRUE(board.Find("Star")->Active());
}
