/*
 * Tests what happens when a player cannot pay a price: the prompt that takes gems for missing
 * currency, the windows that sell boosts and energy, and the way from them to the shop. Typically
 * a test sets the balances with Hold, opens a window through its model or controller, lets time
 * pass with Play and taps buttons by their node path. Results are read from the balances, the open
 * windows and the answers collected by a callback. The balances live in singletons, so a test has
 * to set those it relies on before the tap that spends them.
 */
#include "engine/core/Device.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/activity/EActivityType.h"
#include "game/economy/BillModel.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/guide/tutorial/GuideStepEnum.h"
#include "game/level/offers/BuyEnergyController.h"
#include "game/level/offers/NoticeGetPropsController.h"
#include "game/level/session/LevelCollection.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ItemChange.h"
#include "game/shop/prompts/PropPurchaseUIModel.h"
#include "game/shop/prompts/ResourceAbsentUIModel.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/shop/store/StoreUINewController.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/config/ChangedTables.h"
#include "tests/game/ui/WindowFixture.h"

namespace {

class PromptsTest : public WindowFixture {
protected:
    PromptsTest() {
        GameConfigManager::InitConfigs();
        PlayerSave().GuiderStepArray.Add(static_cast<int>(GuideStepEnum::E_BoostStore));   // the player knows the shop
    }
    // Coins are kept per world. World 1 is used here and in Held, and the two must agree or the
    // balances compared would not be the ones that were set.
    static void Hold(int gems, int coins, int bills) {
        DiamondModel::Instance().SetDiamondNumber(gems);
        CoinModel::Instance().SetCoinByWorldId(1, coins);
        BillModel::Instance().SetBillNumber(bills);
    }
    static std::string Held() {
        return fmt::format("{} gems, {} coins, {} bills", DiamondModel::Instance().DiamondNumber(),
                           CoinModel::Instance().CoinNumberByWorldId(1), BillModel::Instance().BillNumber());
    }
    // Asks for count of item id and, if gems is not zero, for that many of item 101 on top. The
    // callback appends to answers instead of replacing it, so a request answered twice would show
    // as an extra word. The half second lets the prompt open before a test taps it.
    void Ask(int id, int count, int gems = 0) {
        ResourceAbsentUIModel::Instance().OpenAbsentTransition(
            id, count, [this](bool paid) { answers += paid ? "paid " : "not "; }, gems ? 101 : 0, gems);
        Play(0.5f);
    }
    static constexpr const char *pay = "ResourceAbsentUI/__Panel/PurchaseButton", *shop = "ResourceAbsentUI/__Panel/StoreButton";
    std::string answers;
};

TEST_F(PromptsTest, GemsReplaceMissingCurrency) {
    struct Case {
        int gems, coins, bills, id, count, alsoGems;
        std::string after;   // empty: too few gems
    };
    // Only the shortfall is priced. With 10 of 610 bills in hand 600 are missing: 100 + 675 + 100
    // = 875 gems, and 1500 - 875 leaves 625. With 300 of 500 coins the price is 8, so 8 gems just
    // suffice and 7 do not. Missing gems have no substitute, and the INT32_MAX row demands that a
    // huge count ends as too expensive instead of overflowing into a small price.
    for (const Case& given : std::initializer_list<Case>{
             {20, 300, 0, 201, 500, 0, "12 gems, 0 coins, 0 bills"},   // 200 coins at 0.04
             {8, 300, 0, 201, 500, 0, "0 gems, 0 coins, 0 bills"},
             {7, 300, 0, 201, 500, 0, ""},
             {17, 300, 0, 201, 500, 10, ""},   // 8 for the coins and 10 more
             {18, 300, 0, 201, 500, 10, "0 gems, 0 coins, 0 bills"},
             {1000, 0, 0, 601, 60, 0, "885 gems, 0 coins, 0 bills"},     // 50 at 2, 10 at 1.5
             {1500, 0, 10, 601, 610, 0, "625 gems, 0 coins, 0 bills"},   // 50 at 2, 450 at 1.5, 100 at 1
             {4, 0, 0, 101, 10, 0, ""},
             {4, 0, 0, 601, INT32_MAX, 10, ""},
         }) {
        SCOPED_TRACE(fmt::format("{} of {}", given.count, given.id));
        Hold(given.gems, given.coins, given.bills);
        // A declined prompt must leave every balance alone, including the 300 coins that would
        // have gone towards the price.
        std::string before = Held();
        // One fixture object serves all rows, so the answer of the previous row has to go first.
        answers.clear();
        Ask(given.id, given.count, given.alsoGems);
        EXPECT_EQ(CanTap(pay), !given.after.empty());
        if (given.after.empty()) {
            // With too few gems the way to the shop is offered, and closing the prompt counts as a
            // refusal.
            EXPECT_TRUE(CanTap(shop));
            Tap("ResourceAbsentUI/__Panel/CloseButton");
        } else
            Tap(pay);
        Play(0.5f);
        EXPECT_EQ(Held(), given.after.empty() ? before : given.after);
        EXPECT_EQ(answers, given.after.empty() ? "not " : "paid ");
    }
}

TEST_F(PromptsTest, TheBillShowsWhatThePlayerHasOfAPrice) {
    Hold(4, 300, 0);
    // The coins are covered, so spent holds the 200 that are needed and not the 300 in hand. The
    // 10 gems split into 4 spent and 6 missing, and one item that falls short is enough to leave
    // the bill uncovered.
    ResourceAbsentUIModel::Bill bill = ResourceAbsentUIModel::BillFor(CommonUtils::RewardsOf({{201, 200}, {101, 10}}));
    EXPECT_EQ(bill.missing.Get(101), 6);
    EXPECT_EQ(bill.spent.Get(101), 4);
    EXPECT_EQ(bill.spent.Get(201), 200);
    EXPECT_FALSE(bill.covered);
}

TEST_F(PromptsTest, GemsOfALateOrderCanBeSpentAtOnce) {
    Hold(3, 300, 0);
    Ask(201, 500);
    EXPECT_TRUE(At(shop).Active());
    // The prompt wants 8 gems and the player has 3. The order arrives while the prompt is open and
    // nothing reopens it, so it has to notice the new balance by itself within two frames.
    Orders::Instance().GiveFree({.ShopItemId = 1});
    Frames(2);
    EXPECT_TRUE(At(pay).Active());
}

TEST_F(PromptsTest, AChangedPriceIsShownBeforeItIsPaid) {
    Hold(20, 300, 0);
    Ask(201, 500);
    Pictures("absent");
    // Now 400 coins are missing instead of 200, which raises the price from 8 gems to 16. The
    // player could afford that but has agreed only to 8, so the tap must take nothing and give no
    // answer yet.
    Hold(20, 100, 0);   // the player has spent something since
    Tap(pay);
    EXPECT_EQ(answers + Held(), "20 gems, 100 coins, 0 bills");
    // Here 3 gems face a price of 16. Again nothing may be taken, and the prompt has to switch to
    // the shop button.
    Hold(3, 100, 0);
    Tap(pay);
    EXPECT_EQ(answers + Held(), "3 gems, 100 coins, 0 bills");
    EXPECT_TRUE(CanTap(shop));
    Pictures("absent-shop");
    // Clearing the windows must also answer the open request, or the caller would never hear back.
    UIManager::Instance().ClearAllWindows();
    EXPECT_EQ(answers, "not ");
}

TEST_F(PromptsTest, ABoostCanBeBoughtWhereItRanOut) {
    auto boosts = [] { return StoreUIModel::Instance().BoostCount(BoostTypeEnum::E_SuperCook); };
    Hold(20, 0, 0);
    // The boost costs 9 gems: 20 falls to 11 here, and at the end 9 falls to 0.
    PropPurchaseUIModel::Instance().OpenPropPurchase(1001);
    Play(0.5f);
    Pictures("boost");
    Tap("PropPurchaseUI/__Panel/BuyButton");
    Play(0.5f);
    EXPECT_EQ(boosts(), 1);
    EXPECT_EQ(Held(), "11 gems, 0 coins, 0 bills");
    // With 2 gems the tap leads to the shop. The purchase window stays open meanwhile, so after
    // the shop is closed it can be tapped again without another OpenPropPurchase.
    Hold(2, 0, 0);
    PropPurchaseUIModel::Instance().OpenPropPurchase(1001);
    Play(0.5f);
    Tap("PropPurchaseUI/__Panel/BuyButton");
    Play(0.5f);
    Tap("StoreUINew/CloseButton");   // gems can only be bought
    Play(0.5f);
    Hold(9, 0, 0);
    Tap("PropPurchaseUI/__Panel/BuyButton");
    Play(0.5f);
    EXPECT_EQ(boosts(), 2);
    EXPECT_EQ(Held(), "0 gems, 0 coins, 0 bills");
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/PropPurchaseUI"));
}

TEST_F(PromptsTest, APriceThatGemsCannotReplaceEndsInATip) {
    // The price is moved to item 3 before the window opens. As gems cannot stand in for that item,
    // the tap must close the window and show a text instead of leading to the shop.
    ChangeRows<UtilityItemStore>("game", "utilityitemstore", [](auto& rows) { rows[0].price1ID = 3; });
    PropPurchaseUIModel::Instance().OpenPropPurchase(1001);
    Play(0.5f);
    Tap("PropPurchaseUI/__Panel/BuyButton");
    Play(0.5f);
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/CommonTextUI"));
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/PropPurchaseUI"));
}

TEST_F(PromptsTest, TheShopKnowsWhereGemsWereMissing) {
    using enum MonetizationIAPEventPlacement;
    // The function lacks opens the window where gems are missing, way lists the buttons from there
    // to the shop in order, and data is data1 and data2 joined by a space. So "-1 " means an empty
    // data2, and " " means that both are empty.
    struct {
        std::function<void()> lacks;
        std::vector<std::string> way;
        MonetizationIAPEventPlacement placement;
        std::string data;
    } cases[] = {{[] { BuyEnergyController::Open(); }, {"BuyEnergy/__Panel/ButtonGroup/BuyButton"}, PlacementBuyEnergy, "-1 "},
                 {[] { PropPurchaseUIModel::Instance().OpenPropPurchase(1001, {.placement = PlacementLevelEntry, .data1 = "1004", .data2 = "1"}); },
                  {"PropPurchaseUI/__Panel/BuyButton"}, PlacementLevelEntry, "1004 1"},
                 {[this] { Ask(101, 10); }, {shop}, PlacementUnknown, " "}};
    Hold(0, 0, 0);
    EnergyModel::Instance().CostEnergy(1, {});
    for (auto& each : cases) {
        each.lacks();
        Play(0.5f);
        for (const std::string& button : each.way) {
            Tap(button);
            Play(0.6f);
        }
        ASSERT_TRUE(UIManager::Instance().GetUIWindow(StoreUINewController::Path)) << each.data;
        BIIAPExtra extra = StoreUINewController::Extra();
        EXPECT_EQ(extra.placement, each.placement) << each.data;
        EXPECT_EQ(extra.data1 + " " + extra.data2, each.data);
        // Each case has to start without windows, or the shop left by the previous one would
        // satisfy the ASSERT above.
        UIManager::Instance().ClearAllWindows();
    }
}

TEST_F(PromptsTest, GemsBoughtInAnEventsLevelPayForTheBoost) {
    const BoostConfig& boost = *StoreUIModel::Instance().GetBoostConfigByBoostId(BoostTypeEnum::E_InstantCook);
    auto level = std::make_shared<LevelCollection>();
    level->ActivityType = EActivityType::OPS_EVENT_TYPE_EASTER;
    level->ActivityLevelId = 12;
    bool bought = false;
    Device::Instance().network = NetworkKind::Local;
    SceneFsm::Instance().ClientInited = true;
    Orders::Instance();
    // One gem short, so the first tap must lead to the recharge window and the callback may not
    // run yet.
    Hold(boost.CostDiamond - 1, 0, 0);
    NoticeGetPropsController::Open(boost, *level, [&] { bought = true; });
    Play(0.5f);
    Pictures("getprops");
    Tap("NoticeGetProps/__Panel/BuyButton");
    Play(0.5f);
    Pictures("recharge");
    EXPECT_FALSE(bought);
    EXPECT_EQ(At("NoticeRecharge/__Panel/RechargeShowGroup/StoreItem1/Amount").Get<Label>()->Text(), "100");
    Tap("NoticeRecharge/__Panel/RechargeShowGroup/StoreItem1/BuyButton");
    Tap("AwaySheet/Panel/List/Content/Choice1");
    Play(0.5f);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), boost.CostDiamond - 1 + 100);
    UIManager::Instance().CloseWindow("Common/shopPurchase");
    // With exactly the price in hand, a balance of 0 afterwards proves that it was taken in full.
    // There is no Play after the next tap: the callback and the boosts must be there as soon as
    // Tap returns.
    Hold(boost.CostDiamond, 0, 0);
    Play(0.5f);
    int before = StoreUIModel::Instance().BoostCount(boost.BoostId);
    Tap("NoticeGetProps/__Panel/BuyButton");
    EXPECT_TRUE(bought);
    EXPECT_EQ(StoreUIModel::Instance().BoostCount(boost.BoostId), before + boost.BuyCount);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 0);
}

TEST_F(PromptsTest, EnergyCanBeBoughtOrDeclinedWithOneTap) {
    EnergyModel& energy = EnergyModel::Instance();
    energy.SetEnergy(0);
    Hold(5, 0, 0);
    BuyEnergyController::Open();
    Play(0.5f);
    Pictures("energy");
    Tap("BuyEnergy/__Panel/ButtonGroup/BuyButton");   // too few gems
    Play(0.5f);
    Tap("StoreUINew/CloseButton");
    Play(0.5f);
    // The refill costs 20 gems and brings energy to its maximum. The energy window has stayed open
    // behind the shop, so it is tapped again without a second Open.
    Hold(20, 0, 0);
    Tap("BuyEnergy/__Panel/ButtonGroup/BuyButton");
    Play(0.5f);
    EXPECT_EQ(energy.EnergyNumber(), energy.MaxEnergy());
    EXPECT_EQ(Held(), "0 gems, 0 coins, 0 bills");

    energy.SetEnergy(0);
    BuyEnergyController::Open();
    Play(0.5f);
    // Declining leads to one more offer, and closing that as well must leave no window behind.
    Tap("BuyEnergy/__Panel/CloseButton");
    Play(0.5f);
    Pictures("energy-day");
    Tap("PassLevelGiftBagUI/__Panel/CloseButton");
    Play(0.5f);
    EXPECT_EQ(UIManager::Instance().OtherUICount({}), 0);

    energy.SetEnergyUnlimitedTimeDirectly(3600 * 1000);
    BuyEnergyController::Open();
    Play(0.5f);
    EXPECT_FALSE(CanTap("BuyEnergy/__Panel/ButtonGroup/BuyButton")) << "the gems would change nothing";
}

}   // namespace
