#include "game/shop/store/StoreUINewController.h"

#include "engine/core/Device.h"
#include "engine/draw/Canvas.h"
#include "game/config/GameConfigManager.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EffectManager.h"
#include "game/economy/TopUIController.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/lobby/MainUIController.h"
#include "game/meta/bonus/WatchVideoTaskModel.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/MonetizationEvents.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/SpinModel.h"
#include "game/spare/StoreUIController.h"
#include "game/world/ClientMgr.h"
#include "tests/game/ads/FakeAdverts.h"
#include "tests/game/config/ChangedTables.h"
#include "tests/game/meta/MetaFixture.h"
#include "tests/game/ui/WindowFixture.h"

namespace {

class StoreUINewControllerTest : public WindowFixture {
protected:
    StoreUINewControllerTest() {
        Device::Instance().network = NetworkKind::Local;
        GameConfigManager::InitConfigs();
        SceneFsm::Instance().ClientInited = true;
        ClientMgr::Instance().DebugFinishLevel(1007);
        DiamondModel::Instance().SetDiamondNumber(30);
        WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_BoostStore);
        PlayerSave().StoreSaleData.GetOrAdd(0).BuyInfo.GetOrAdd("newchef").BuyCount = 1;   // the player has bought the pack for new chefs
    }
    void Open(StoreType tab) {
        StoreUIModel::Instance().OpenStore(UIWindowType::Normal, tab, {});
        Play(1);
    }
    static int Gems() { return DiamondModel::Instance().DiamondNumber(); }
    static int Boosts() { return StoreUIModel::Instance().BoostCount(BoostTypeEnum::E_SuperCook); }
};

TEST_F(StoreUINewControllerTest, TooFewGemsForABoostLeadToTheGems) {
    Open(StoreType::Boost);
    Pictures("store-boosts");
    Tap("StoreUINew/WheelTab");
    Frames(2);
    Picture("store-wheel-locked.png");
    EXPECT_TRUE(UIManager::Instance().CloseWindow("Common/TipBox")) << "a tip should say from which level the wheel turns";
    const std::string cell = "StoreUINew/Boosts/Viewport/Content/StoreBoostItemNew";
    Tap(cell + "/FreeButton");
    Tap(cell + "/BuyButton");                        // a double click
    Play(0.5f);
    EXPECT_EQ(Boosts(), 3) << "the first pack is free";
    Tap(cell + "/BuyButton");
    Play(0.5f);
    EXPECT_EQ(Boosts(), 6);
    EXPECT_EQ(Gems(), 5);
    Tap(cell + "/BuyButton");
    EXPECT_EQ(CanvasGroup::AlphaOf(At("StoreUINew")), 1) << "the restaurant would flash up behind the shop";
    Play(1);
    EXPECT_EQ(Boosts(), 6);
    Pictures("store-gems");
    Tap("StoreUINew/Brief/Gems/StorePurchaseItemNew/BuyButton");
    Frames();
    Picture("store-sheet.png");
    Tap("AwaySheet/Panel/List/Content/Choice1");
    Play(1);
    EXPECT_EQ(Gems(), 55);
    Picture("store-bought.png");
    Tap("shopPurchase/Button");
    Play(3);
    Tap("StoreUINew/BoostsTab");
    Tap(cell + "/BuyButton");
    EXPECT_EQ(Boosts(), 9);
}

TEST_F(StoreUINewControllerTest, WhatCostsAboutAsMuchAsTheLastPurchaseComesFirst) {
    ShopConfig rows[4];
    for (int i = 0; i < 4; ++i) rows[i].Price = static_cast<float>(i + 1);
    PlayerSave().RechargedValues.Add(2.5f);
    std::vector<const ShopConfig*> goods{&rows[2], &rows[0], &rows[3], &rows[1]};
    StoreUIModel::Instance().GetShowShopItemsByOrder(goods);
    EXPECT_EQ(goods, (std::vector<const ShopConfig*>{&rows[1], &rows[2], &rows[3], &rows[0]}));
}

TEST_F(StoreUINewControllerTest, AllGoodsCanBeShown) {
    PlayerSave().RechargedValues.Add(4.99f);
    Open(StoreType::Giftbag);
    Tap("StoreUINew/Brief/Gems/StoreBreviaryItem");
    Play(2);
    Pictures("store-whole");
    Drag(At("StoreUINew/Whole/List"), {0, 400}, 20);
    Play(1);
    EXPECT_TRUE(CanTap("StoreUINew/Whole/List/Viewport/Content/Gems/StorePurchaseItemNew/BuyButton"));
    Tap("StoreUINew/CloseButton");
    Play(0.5f);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/StoreUINew"));
}

TEST_F(StoreUINewControllerTest, ABoughtBagShowsWhatItHolds) {
    Orders::Instance().GiveFree({.ShopItemId = 6});
    Play(3);
    Pictures("store-bag");
    EXPECT_EQ(At("shopPurchase/Content").ChildCount(), 4);
}

// The bags come once a new player has bought their first gems.
TEST_F(StoreUINewControllerTest, UntilTheBagsComeTheGemsStandOnTheCounter) {
    PlayerSave().StoreSaleData.GetOrAdd(0).BuyInfo.GetOrAdd("newchef").BuyCount = 0;
    Open(StoreType::Purchase);
    const std::string shelves = "StoreUINew/Whole/List/Viewport/Content/";
    auto shown = [&] { return std::pair(At(shelves + "Bags").Active(), At("StoreUINew/Whole/Counter").Active()); };
    EXPECT_EQ(shown(), std::pair(false, true));
    Play(1);
    Pictures("store-newchef");
    Tap(shelves + "Gems/StorePurchaseItemNew/BuyButton");
    Frames();
    Tap("AwaySheet/Panel/List/Content/Choice1");
    Play(1);
    Tap("shopPurchase/Button");
    Play(3);
    EXPECT_EQ(shown(), std::pair(true, false));
    Picture("store-newchef-bought.png");
}

TEST_F(StoreUINewControllerTest, TheOlderShopSellsTheSame) {
    StoreUIController::Open({}, UIWindowType::Normal, StoreType::None);
    Play(3);
    Pictures("oldstore-bags");
    Tap("StoreUI/__Body/Tabs/BoostsTab");
    Play(0.3f);
    Pictures("oldstore-boosts");
    Tap("StoreUI/__Body/Boosts/Viewport/Content/StoreBoostItemNew");
    EXPECT_TRUE(UIManager::Instance().CloseWindow("Common/TipBox")) << "a tip should say what the boost does";
    Tap("StoreUI/__Body/Tabs/GemsTab");
    Play(0.3f);
    Pictures("oldstore-gems");
    Tap("StoreUI/__Body/Gems/Viewport/Content/StorePurchaseItemNew/BuyButton");
    Frames();
    Tap("AwaySheet/Panel/List/Content/Choice1");
    Play(1);
    EXPECT_GT(Gems(), 30);
}

struct StoreVisitTest : MetaFixture {
    void OpenWheel() {
        StoreUIModel::Instance().OpenStore(UIWindowType::Normal, StoreType::Purchase, {});
        Play(1);
        Tap("StoreUINew/WheelTab");
        Play(1);
    }
};

TEST_F(StoreVisitTest, ATurnWithoutEnoughCoinsIsRefused) {
    CoinModel::Instance().SetCoin(150);
    OpenWheel();
    Pictures("store-wheel");
    const std::string turn = "StoreUINew/Wheel/Panel/ButtonGroup/OneButton";
    Tap(turn);
    Play(3);
    Picture("store-wheel-turns.png");
    Play(3.2f);
    Picture("store-wheel-won.png");
    Play(2);
    Picture("store-wheel-prize.png");
    Play(4);
    EXPECT_EQ(SpinModel::Instance().TodayCount(), 1) << "the first turn is free";
    CoinModel::Instance().SetCoin(150);
    Tap(turn);
    Play(1);
    Picture("store-wheel-poor.png");
    EXPECT_EQ(SpinModel::Instance().TodayCount(), 1);
    Tap("StoreUINew/CloseButton");
    Play(8);
}

TEST_F(StoreVisitTest, TheJackpotOpensItsBox) {
    ChangeRows<FortuneWheelWeightConfig>("game", "fortunewheelweight", [](auto& groups) {
        for (FortuneWheelWeightConfig& group : groups) group = {.Id = group.Id, .GroupType = group.GroupType, .FortuneWheelWeight0 = 1};
    });
    OpenWheel();
    Tap("StoreUINew/Wheel/Panel/ButtonGroup/OneButton");
    Play(9);
    Picture("store-wheel-jackpot.png");
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/RovaSprintOpenBoxUI"));
}

TEST_F(StoreVisitTest, TheMoneyBarHidesWhileAPrizeFliesToAnother) {
    OpenWheel();
    for (auto [prize, alone] : {std::pair(101, true), {301, true}, {3, false}}) {
        EffectManager::Instance().FlyReward(prize, 1, {}, 0.8f);
        Play(0.5f);
        EXPECT_EQ(At("StoreUINew/Money").Shown(), !alone) << prize;
        Play(4);
        EXPECT_TRUE(At("StoreUINew/Money").Shown()) << prize;
    }
}

// No tap can close the shop then, but the back key can, for example.
TEST_F(StoreVisitTest, ClosingTheShopWhileTheWheelTurnsKeepsThePrize) {
    CoinModel::Instance().SetCoin(10'000);
    for (int turns : {1, 2}) {
        OpenWheel();
        Tap("StoreUINew/Wheel/Panel/ButtonGroup/OneButton");
        Play(1);
        EXPECT_EQ(SpinModel::Instance().TodayCount(), turns);
        const Node& gems = At("StoreUINew/GemsTab");
        TapAt(Screen::Instance().FromNode(gems, gems.Rect().Center()));
        Play(0.5f);
        EXPECT_TRUE(At("StoreUINew/Wheel").ActiveInTree()) << "the wheel should stay in view until it stops";
        UIManager::Instance().CloseWindow("Common/StoreUINew");
        Play(1);
        Tap("CommonGetRewardNew/Button");
        Play(4);
    }
}

TEST_F(StoreVisitTest, LeavingTheGemsOffersAVideo) {
    FakeAdverts::Use();
    WatchVideoTaskModel::Instance().TryResetTask();
    MainUIController::Open();                        // which offers it
    WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_Spin);   // else the lobby has sent the player to the wheel
    std::string offered;
    for (StoreType tab : {StoreType::Purchase, StoreType::Boost}) {
        StoreUIModel::Instance().OpenStore(UIWindowType::Normal, tab, {});
        Play(0.5f);
        Tap("StoreUINew/CloseButton");
        Play(0.5f);
        UIWindow* video = UIManager::Instance().GetUIWindow("Common/WatchVideoUI");
        offered += video ? "video " : "no ";
        if (video) video->Close();
        Play(0.5f);
    }
    EXPECT_EQ(offered, "video no ");
}

TEST_F(StoreVisitTest, PayingPlayersAreOfferedFewerVideosInTheOlderShop) {
    FakeAdverts::Use();
    StorageManager::Instance().GetStorage<StorageCommon>().RevenueUSDCents = 199;
    int visits = 0;
    while (!UIManager::Instance().GetUIWindow("Common/RewardVideo") && visits < 9) {
        ++visits;
        StoreUIController* shop = StoreUIController::Open({}, UIWindowType::Normal, StoreType::Purchase);
        Play(0.5f);
        shop->Close();
        Play(0.5f);
    }
    EXPECT_EQ(visits, 5);
}

}   // namespace
