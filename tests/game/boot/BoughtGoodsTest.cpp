// Whatever a player buys is still there the next day, after a restart, and does what it was bought for.
#include "game/character/doll/DollConfigManager.h"
#include "game/character/role/RoleManager.h"
#include "game/config/ItemTables.h"
#include "game/config/MapConfigSet.h"
#include "game/economy/BillModel.h"
#include "game/economy/CoinModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/PlateComponent.h"
#include "game/restaurant/DecorateUIModel.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/NewUpgradeShopModel.h"
#include "game/services/MonetizationEvents.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/wardrobe/dress/DressUIContext.h"
#include "game/wardrobe/dress/DressUIModel.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

struct BoughtGoodsTest : PlayerFixture {
    static constexpr int grill = 21, soda = 22, plate = 10, grillArea = 11, sodaArea = 12;   // upgrade items, and their kitchen areas
    static constexpr int picnicTables = 122, cap = 2643, gemsForMoney = 4, endlessDay = 2;

    void EnterLobby() {
        QuietLobby();
        WorldGuideManager::Instance().StopAllGuide();
        GameGuideManager::Instance().BlockAllGuide();
        GameMain::Start();
        GoOnUntil([] { return CanTapInWindow("Login/PlayButton"); });
        Play(0.5f);
        Picture("bought-title.png");
        GoOnUntil([] { return CanTapInWindow("MainUI/RightBottomUI/StartButton"); });
        Play(1);
    }
    // The player has won the first five levels, and has a character.
    static void SaveFiveWonLevels() {
        SkipIntroduction();
        Save().RoleData.Gender = 2;
        for (int level = 1001; level <= 1005; ++level)
            ClientMgr::Instance().GetStorageCookUpgradeData(1).LevelResults.GetOrAdd(std::to_string(level)).Success = true;
        Save().MaxLevel = Save().LastLevel = 1005;
    }
    void Pay(int shopItem, int answer = 1) {
        Orders::Instance().Buy({.ShopItemId = shopItem});
        Frames();
        Tap(fmt::format("AwaySheet/Panel/List/Content/Choice{}", answer));
        Play(0.5f);
    }
    static Node& Hall() { return *UIRoot::Instance().mRoot().FindBelow("GameOut"); }
    static StoreUIModel& Store() { return StoreUIModel::Instance(); }
};

TEST_F(BoughtGoodsTest, AreThereAndWorkTheNextDay) {
    SaveFiveWonLevels();
    EnterLobby();
    CoinModel::Instance().SetCoin(1000);
    BillModel::Instance().SetBillNumber(35);
    DiamondModel::Instance().SetDiamondNumber(100);

    for (int upgrade : {grill, soda, plate}) EXPECT_TRUE(NewUpgradeManager::Instance().GetModel(1).Find(upgrade)->Buy()) << upgrade;
    DecorateUIModel& hall = DecorateUIModel::Instance();
    const FurnitureConfig& tables = *hall.Tables()->GetFurnitureById(picnicTables);
    hall.Buy(tables, [](bool bought) { EXPECT_TRUE(bought); }, {});
    hall.Use(tables);
    DressShopItem hat{.id = cap, .part = DollConfigManager::Instance().GetPartConfig(cap), .banknote = 25};
    DressUIModel::Instance().Buy(hat, [&hat] {
        RoleData look = RoleManager::Instance().mainRole()->Data();
        hat.PutOn(look);
        RoleManager::Instance().mainRole()->Wear(look);
    });
    EXPECT_TRUE(Store().BuyBoost(*Store().GetBoostConfigByBoostId(BoostTypeEnum::E_InstantCook), {}));
    for (int order : {gemsForMoney, endlessDay, endlessDay}) Pay(order);
    int gems = DiamondModel::Instance().DiamondNumber(), boosts = Store().BoostCount(BoostTypeEnum::E_InstantCook);
    EXPECT_GE(gems, 350);
    EXPECT_EQ(BillModel::Instance().BillNumber(), 0);
    Pay(gemsForMoney, 4);                            // the payment arrives at the next start
    Play(1);                                         // then the player ends the game

    Restart(1);
    EnterLobby();
    Picture("bought-hall.png");
    EXPECT_TRUE(Hall().FindBelow("Tables_Picnic")->Active());
    EXPECT_TRUE(RoleManager::Instance().mainRole()->Data().Wears(cap));
    EXPECT_TRUE(EnergyModel::Instance().IsEnergyUnlimited());
    EXPECT_TRUE(DiamondModel::Instance().CostDiamond(gems + 350, {}));
    EXPECT_GT(boosts, 0);
    EXPECT_TRUE(Store().UseBoost(BoostTypeEnum::E_InstantCook, boosts, {}));
    GoOnUntil([] { return Level(); });
    Picture("bought-kitchen.png");
    EXPECT_EQ(Level()->AreaLevels[grillArea], 1);
    EXPECT_EQ(Level()->AreaLevels[sodaArea], 1);
    EXPECT_EQ(std::ranges::count_if(Level()->DeskCtr->PlateComponents, [](const PlateComponent* each) { return each->IsUnlock; }), 2) << "plates";
}

}  // namespace
