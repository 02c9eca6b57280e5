/*
 * Tests limited sales from the server's announcement to the delivered reward: common sales,
 * special offers chosen by what a player has paid, boost offers and the packs for new chefs.
 * Announce lets the fake server send bundles to a model and waits until the model has sales; the
 * tests then open the window, buy with Pay and check gems, reports and what is still offered.
 * Purchases are counted per offer id, which decides when an offer ends or gives way to the next.
 * The models, the save and the clock are shared, so Begin has to run before anything is announced,
 * and again after a restart.
 */
#include "engine/draw/Image.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/economy/DiamondModel.h"
#include "game/level/offers/BoostSpecialOfferModel.h"
#include "game/lobby/ActivityButtonListController.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ItemChange.h"
#include "game/shop/CommonSaleModel.h"
#include "game/shop/SpecialOfferSaleModel.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreSaleModel.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIRoot.h"
#include "platform/Purchases.h"
#include "proto/bundle_activity.pb.h"
#include "tests/game/config/ChangedTables.h"
#include "tests/game/config/GameTables.h"
#include "tests/game/net/Reported.h"
#include "tests/game/net/ServerFixture.h"
#include "tests/game/ui/WindowFixture.h"

using namespace Tessaly::Network::API::Protocol;

namespace {

// Sells shop item 421 once, for 120 of item 101 and 30 of item 601. The two reward lists belong
// together by position, so they must stay equally long.
const std::string sale =
    R"({"i18n":[{"Key":"feast","En":"Weekend Feast"}],"config":{"Id":1,"ShowUI":"Sale1","ShopItemId":421,"MaxBuyCount":1,"Title":"feast","Discount":"30%",
 "OpenType":[],"OpenTypeParam":[],"RewardItemList":[101,601],"RewardItemCountList":[120,30]}})";
// This is not valid JSON until Special has replaced COUNT. Group 1 takes players who have paid,
// group 2 those who never did. When single offers are shown, group 1 starts at entry 1 (config 11,
// twice) and NextSaleId leads to entry 2 (config 12), while group 2 starts at entry 3 (config 12).
// When two are shown side by side, both groups get configs 11 and 12 together.
const std::string special = R"({"config":{"config":[
  {"Id":11,"ShopItemId":411,"OpenType":[],"OpenTypeParam":[],"Discount":30,"RewardItemList":[101,601],"RewardItemCountList":[300,100]},
  {"Id":12,"ShopItemId":412,"OpenType":[],"OpenTypeParam":[],"Discount":35,"RewardItemList":[101,601,302,2,3],"RewardItemCountList":[700,200,86400,3,3]}],
  "doublesalelist":[{"Id":1,"MaxBuyCount":1,"NextSaleId":1,"SaleConfigId":[11,12]}],
  "singlesalelist":[{"Id":1,"MaxBuyCount":2,"NextSaleId":2,"SaleConfigId":11},{"Id":2,"MaxBuyCount":1,"NextSaleId":0,"SaleConfigId":12},{"Id":3,"MaxBuyCount":1,"NextSaleId":0,"SaleConfigId":12}],
  "usergroup":[{"Id":1,"PaymentAmountMin":"0","PaymentAmountMax":"100000","LastPaymentTimeMin":"-1","LastPaymentTimeMax":"30","AvgPaymentMin":"0","AvgPaymentMax":"100000","DoubleSaleListId":1,"SingleSaleListId":1},
               {"Id":2,"PaymentAmountMin":"-1","PaymentAmountMax":"0","LastPaymentTimeMin":"0","LastPaymentTimeMax":"0","AvgPaymentMin":"0","AvgPaymentMax":"0","DoubleSaleListId":1,"SingleSaleListId":3}]},
 "uiconfig":{"ItemCount":COUNT,"Name":"UI_store_banner","ShowUI":"HolidaySale/SpecialOffer2"}})";

class SalesTest : public ServerFixture {
protected:
    SalesTest() { Begin(); }
    // Kept apart from the constructor because a test that restarts the game has to repeat all of
    // this.
    void Begin() {
        LoadTexts();
        GameConfigManager::InitConfigs();
        Sound::Instance().SetEffectFolder("Export/Audios/Sound");
        SceneFsm::Instance().ClientInited = true;
        // A starter pack counts as bought already; the test for new chefs sets this back to 0.
        PlayerSave().StarterPackBuyCount = 1;
        DiamondModel::Instance().SetDiamondNumber(0);
        Orders::Instance();
        EXPECT_TRUE(LogIn());
        SetTime(Clock::Instance().UtcNow());         // the sales are announced relative to this time
    }
    // Names each bundle after its position, s0, s1 and so on. Special offers add a number of their
    // own, so s0_1 is the second offer of the first bundle. The bundles began a minute ago and end
    // in an hour. The wait ends only when the model has a sale, so at least one config must be
    // usable.
    template <class Reply>
    void Announce(SaleModel& model, const std::vector<std::string>& configs) {
        Reply reply;
        auto now = static_cast<uint64_t>(APIManager::Instance().GetServerTime());
        for (size_t i = 0; i < configs.size(); ++i) {
            BundleResActivity& sent = *reply.add_bundle_activities();
            sent.set_bundle_id(fmt::format("s{}", i));
            sent.set_config(configs[i]);
            sent.set_start_time(now - 60'000);
            sent.set_end_time(now + 3'600'000);
        }
        server.SetAnswer(reply);
        model.RequestActivityInfosFromServer();
        Await([&] { return !model.Sales().empty(); });
    }
    // The argument becomes ItemCount: 1 offers the single sales one after another, 2 offers a pair
    // in one window.
    static std::string Special(int sideBySide) {
        std::string text = special;
        return text.replace(text.find("COUNT"), 5, std::to_string(sideBySide));
    }
    // The button opens a sheet of choices, which needs a frame before its first entry can be
    // tapped. The time after that lets the order be delivered and the sale window close.
    void Pay(const std::string& button) {
        Tap(button);
        Frames();
        Tap("AwaySheet/Panel/List/Content/Choice1");
        Play(1.5f);
    }
    static int Gems() { return DiamondModel::Instance().DiamondNumber(); }
};

TEST_F(SalesTest, ASaleOpensOnceADayAndSellsUpToItsLimit) {
    CommonSaleModel& model = CommonSaleModel::Instance();
    // Four of the five configs are refused, each with a line in the log: an empty text, an object
    // without a config, one for shop item 4210 and one with a reward item -5. They still use up
    // their positions, so the good sale is s4, and that is the id the purchase report must carry.
    for (int i = 0; i < 4; ++i) ExpectLog(testing::HasSubstr("The sale s"));
    Announce<SGetResBundles>(
        model, {"", "{}", R"({"config":{"ShopItemId":4210,"MaxBuyCount":1,"RewardItemList":[101],"RewardItemCountList":[5]}})",
                R"({"config":{"ShopItemId":421,"MaxBuyCount":1,"RewardItemList":[101,-5],"RewardItemCountList":[5,1]}})", sale});
    ASSERT_EQ(model.Sales().size(), 1u);
    EXPECT_TRUE(model.TryOpenDialog());
    EXPECT_FALSE(model.TryOpenDialog());
    Play(0.5f);
    Pictures("sale");
    Pay("Sale/__Panel/Offers/SaleOffer/BuyButton");
    EXPECT_EQ(Gems(), 120);
    // MaxBuyCount is 1, so a single purchase ends the sale.
    EXPECT_FALSE(model.CheckIfCanOpen(*model.Sales()[0], false));
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/Sale"));
    Play(2);
    // One purchase is reported once per reward: the 120 gems as SALE and the 30 of item 601 as
    // ITEM_COIN.
    EXPECT_THAT(Reported("monetization_i_a_p_event"),
                testing::ElementsAre(testing::ContainsRegex(R"(SALE reward_amount: 120 .* data1: "\$1.99" data2: "s4" data3: "101")"),
                                     testing::ContainsRegex(R"(ITEM_COIN reward_amount: 30 .* data3: "601")")));
    // The limit is used up by now, but an order that has been paid must still go through. That
    // makes two PURCHASE_SUCCESS lines, one for each order.
    Orders::Instance().GiveFree({.ShopItemId = 421});    // as one that is paid long after its window has closed
    Play(2);
    EXPECT_EQ(std::ranges::count_if(Reported("ops_event"), [](auto& line) { return line.find("PURCHASE_SUCCESS") != line.npos; }), 2);
}

TEST_F(SalesTest, SalesSurviveARestartButNotTheNextDay) {
    CommonSaleModel* model = &CommonSaleModel::Instance();
    Announce<SGetResBundles>(*model, {sale});
    // This is a copy because the sale itself does not outlive Restart. For the same reason model
    // is a pointer that is fetched anew in each round.
    const SaleConfig before = *model->Sales()[0];
    for (int days : {0, 1}) {
        Restart(days);
        Begin();
        model = &CommonSaleModel::Instance();
        // The sales are counted right after the request, before an answer is awaited. What is
        // there can only come from the save: one sale on the same day, none on the next.
        model->RequestActivityInfosFromServer();
        ASSERT_EQ(model->Sales().size(), days ? 0u : 1u) << "before the server has answered";
    }
    Await([&] { return !model->Sales().empty(); });
    EXPECT_EQ(model->Sales()[0]->EndTime, before.EndTime);
}

TEST_F(SalesTest, OffersDependOnWhatThePlayerHasPaid) {
    SpecialOfferSaleModel& model = SpecialOfferSaleModel::Instance();
    auto offered = [&] {
        std::string ids;
        for (const SaleModel::Sale& each : model.Offered()) ids += fmt::format("{} ", each->Id);
        return ids;
    };
    Announce<SGetNewResBundles>(model, {Special(1)});
    EXPECT_EQ(offered(), "12 ") << "for a player who never paid";
    auto& player = StorageManager::Instance().GetStorage<StorageCommon>();
    // One payment of 499 cents a moment ago fits all the ranges of group 1, so a fresh choice
    // would now take the player out of group 2.
    player.RevenueCount = 1;
    player.RevenueUSDCents = 499;
    player.LastRevenueTime = static_cast<uint64_t>(APIManager::Instance().GetServerTime() - 1000);   // a moment ago
    model.ResetUserGroup();
    Announce<SGetNewResBundles>(model, {Special(1)});
    EXPECT_EQ(offered(), "12 ") << "players stay in their group";
    // The group is remembered per bundle id. Until the entry for s0 is gone, neither the payment
    // nor ResetUserGroup changes what is offered.
    PlayerSave().SpecialOfferSaleDataGroupUser.Remove("s0");
    model.ResetUserGroup();
    Announce<SGetNewResBundles>(model, {Special(1)});
    EXPECT_EQ(offered(), "11 ");
    // Entry 1 allows two purchases of config 11. The first leaves it on offer; the second uses it
    // up, and NextSaleId 2 leads to config 12.
    model.AddBuyCount("s0_0");
    EXPECT_EQ(offered(), "11 ");
    model.AddBuyCount("s0_0");
    EXPECT_EQ(offered(), "12 ") << "the next link of the chain";
}

TEST_F(SalesTest, OfTwoOffersTheOtherStaysForSale) {
    SpecialOfferSaleModel& model = SpecialOfferSaleModel::Instance();
    Announce<SGetNewResBundles>(model, {Special(2)});
    EXPECT_TRUE(model.OpenSaleSpecialOfferUI());
    Play(0.5f);
    Pictures("special");
    Pay("Sale/__Panel/Offers/SaleOffer/BuyButton");
    EXPECT_EQ(Gems(), 300);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/Sale"));
    Tap("CommonGetRewardNew/Button");
    Play(4);
    // An offer that is sold stays listed as long as its partner is for sale, so there are still
    // two. Only when both are sold does the list become empty.
    EXPECT_EQ(model.Offered().size(), 2u);
    EXPECT_TRUE(model.OpenSaleSpecialOfferUI());
    Play(0.5f);
    Pictures("special-one");
    // The remaining offer is found by its position in the window. Its 700 gems bring the balance
    // from 300 to 1000.
    Tap(*At("Sale/__Panel/Offers").Child(1)->Find("BuyButton"));
    Frames();
    Tap("AwaySheet/Panel/List/Content/Choice1");
    Play(1.5f);
    EXPECT_EQ(Gems(), 1000);
    EXPECT_TRUE(model.Offered().empty());
}

TEST_F(SalesTest, ABundleNamedTwiceIsSoldTwice) {
    SpecialOfferSaleModel& model = SpecialOfferSaleModel::Instance();
    int64_t now = APIManager::Instance().GetServerTime();
    const SaleBundle bundle{.id = "s0", .config = Special(1), .start = now - 1, .end = now + 3'600'000};
    // Numbers go on across bundles with the same id, so the offers become s0_0 and s0_1. Each has
    // a limit of one purchase, and the second appears only when the first is used up. With a
    // shared id one purchase would end both.
    model.SetSales({bundle, bundle}, 0);
    for (const char* id : {"s0_0", "s0_1"}) {
        ASSERT_EQ(model.Offered().size(), 1u);
        EXPECT_EQ(model.Offered()[0]->ActivityBundleId, id);
        model.AddBuyCount(id);
    }
    EXPECT_TRUE(model.Offered().empty());

    // The window is meant for two offers, but its list now names only config 11, so one offer has
    // to be enough.
    std::string oneInAWindowForTwo = Special(2);
    oneInAWindowForTwo.replace(oneInAWindowForTwo.find("[11,12]"), 7, "[11]");
    const SaleBundle today{.id = "s1", .config = oneInAWindowForTwo, .start = now - 1, .end = now + 3'600'000};
    SaleBundle yesterday = today;
    // An end equal to the current time already counts as over. The expired bundle still takes
    // number 0, which is why today's offer under the same bundle id is s1_1.
    yesterday.end = now;
    model.SetSales({yesterday, today}, 0);
    ASSERT_EQ(model.Offered().size(), 1u) << "yesterday's offer is over";
    EXPECT_EQ(model.Offered()[0]->ActivityBundleId, "s1_1");
}

TEST_F(SalesTest, ABundleMayBringItsOwnPictures) {
    // The two entries for item 101 go to the offers in order: the first to the one with 300 gems,
    // the second to the one with 700. The text ends in a comma because it is inserted in front of
    // "ItemCount".
    std::string bundle = Special(2), icons = R"("Atlas":"UICommon","Icons":[{"ItemId":101,"RewardItemPic":"icon_gem"},{"ItemId":101,"RewardItemPic":"icon_gems"},
                                                 {"ItemId":601,"RewardItemPic":"unknown"}],)";
    SpecialOfferSaleModel& model = SpecialOfferSaleModel::Instance();
    Announce<SGetNewResBundles>(model, {bundle.insert(bundle.find(R"("ItemCount")"), icons)});
    ASSERT_EQ(model.Sales().size(), 2u);
    EXPECT_EQ(model.Sales()[0]->Pictures.at(101), "UICommon:icon_gem") << "for the offer with fewer gems";
    EXPECT_EQ(model.Sales()[1]->Pictures.at(101), "UICommon:icon_gems");
    // The bundle is accepted with its unknown picture; the message is due when the window opens.
    ExpectLog(testing::HasSubstr("There is no picture \"UICommon:unknown\""));
    ASSERT_TRUE(model.OpenSaleSpecialOfferUI());
    Play(0.5f);
    EXPECT_TRUE(At("Sale/__Panel/Offers/SaleOffer/Rewards/RewardCell/Icon").Get<Image>()->Sprite()) << "the usual picture stays";
}

TEST_F(SalesTest, TheLobbyShowsTheBestRemainingDiscount) {
    SpecialOfferSaleModel& model = SpecialOfferSaleModel::Instance();
    Announce<SGetNewResBundles>(model, {Special(2)});
    Node& list = *FromXml("<canvas name='Lobby' anchor='fill'><row name='List' size='600 200'/></canvas>").Find("List");
    list.Add<ActivityButtonListController>();
    // Each round reads the flag and then sells the better offer. First 35% from s0_1 is shown, and
    // once that is bought, 30% from s0_0 is the best one left. The wait of 1.1 seconds gives the
    // button time to follow the purchase.
    for (auto [left, bought] : {std::pair{"35%", "s0_1"}, {"30%", "s0_0"}}) {
        Play(1.1f);
        ASSERT_EQ(list.ChildCount(), 1);
        EXPECT_EQ(list.Child(0)->Find("Flag/Text")->Get<Label>()->Text(), left);
        model.AddBuyCount(bought);
    }
}

TEST_F(SalesTest, ABoostThatRanOutIsOfferedOnce) {
    BoostSpecialOfferModel& model = BoostSpecialOfferModel::Instance();
    EXPECT_FALSE(model.TryOpenDialog());
    EXPECT_TRUE(model.TrySetBoostSpecialOffer(BoostTypeEnum::E_InstantCook));
    EXPECT_FALSE(model.TrySetBoostSpecialOffer(BoostTypeEnum::E_DoubleProfit)) << "only one offer at a time";
    EXPECT_TRUE(model.TryOpenDialog());
    EXPECT_FALSE(model.TryOpenDialog());
    Play(0.5f);
    Pictures("boost-offer");
    Pay("Sale/__Panel/Offers/SaleOffer/BuyButton");
    EXPECT_EQ(StoreUIModel::Instance().BoostCount(BoostTypeEnum::E_InstantCook), 3);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/Sale"));
    EXPECT_FALSE(model.TrySetBoostSpecialOffer(BoostTypeEnum::E_InstantCook)) << "not twice a day";
    // This order does not say which boost it is for, so the boost comes from the current offer,
    // which is still InstantCook although that has been bought. It brings 8, and 3 become 11.
    // Afterwards another boost can be offered.
    Orders::Instance().GiveFree({.ShopItemId = 482});
    EXPECT_EQ(StoreUIModel::Instance().BoostCount(BoostTypeEnum::E_InstantCook), 11) << "without its note it brings what is offered now";
    EXPECT_TRUE(model.TrySetBoostSpecialOffer(BoostTypeEnum::E_DoubleProfit));
}

TEST_F(SalesTest, OffersThatCannotBeSoldAreNotShown) {
    // The shop table shrinks to item 481, so item 4 from newchef has no entry there any more. The
    // boost offer does point to 481, but that row holds nothing except its Id.
    LoadGameTables({{"shop", R"([{"Id":481}])"},
                    {"specialofferconfig", R"([{"Id":101},{"Id":102}])"},
                    {"newchef", R"([{"ShopItemId":4}])"},
                    {"boostspecialoffer", R"([{"Id":1,"ShopItemId":481,"OriginalItem":3,"Duration":3600,"IsOpen":1}])"}});
    EXPECT_FALSE(StoreSaleModel::Instance().TryOpenNoticeDialog());
    // The offer can be set all the same; it is refused only when its window should open.
    EXPECT_TRUE(BoostSpecialOfferModel::Instance().TrySetBoostSpecialOffer(BoostTypeEnum::E_InstantCook));
    EXPECT_FALSE(BoostSpecialOfferModel::Instance().TryOpenDialog());
}

TEST_F(SalesTest, ANewChefsFirstPackHasExtraGems) {
    PlayerSave().MaxLevel = 1011;
    ChangeRows<NewRovaConfig>("game", "newchef", [](auto& packs) {
        packs = {{.ShopItemId = 1, .LowLimit = 50, .UpLimit = 100}, {.ShopItemId = 4, .LowLimit = 50, .UpLimit = 100}};
    });
    PlayerSave().StarterPackBuyCount = 0;
    StoreSaleModel& sales = StoreSaleModel::Instance();
    const ShopConfig& pack = *GameConfigManager::Instance().GetShopConfig(1);
    int gems = sales.OrderOf(pack).Rewards.Get(DiamondReward);
    // The extra gems run from LowLimit up to, but not including, UpLimit: here 50 to 99 on top of
    // the pack's own amount.
    EXPECT_GE(gems, pack.Amount + 50);
    EXPECT_LT(gems, pack.Amount + 100);
    EXPECT_TRUE(sales.TryOpenNewRovaDialog());
    EXPECT_FALSE(sales.TryOpenNewRovaDialog()) << "once a day";
    SetTime(Clock::Instance().UtcNow() + 24 * 3'600'000LL);
    EXPECT_TRUE(sales.TryOpenNewRovaDialog());
    Play(0.5f);
    Pictures("newchef");
    UIManager::Instance().CloseAllWindows();
    Orders::Instance().Buy(sales.OrderOf(pack));
    Frames();
    Tap("AwaySheet/Panel/List/Content/Choice1");
    Play(1.5f);
    auto shown = [&] { return At("shopPurchase/Content").Child(0)->Find("Text")->Get<Label>()->Text(); };
    // The first window and then the counter at the top may show only the pack's own amount,
    // although the order brings more.
    EXPECT_EQ(shown(), std::to_string(pack.Amount));
    Tap("shopPurchase/Button");
    Play(1.8f);
    EXPECT_EQ(UIRoot::Instance().UIEffect().FindBelow("TopDiamondUI")->Find("Text")->Get<Label>()->Text(), std::to_string(pack.Amount));
    Play(2);
    // Begin set the balance to 0, so what exceeds the pack's own amount is exactly the extra gems.
    EXPECT_EQ(shown(), std::to_string(Gems() - pack.Amount)) << "the extra gems come in a window of their own";
    EXPECT_EQ(sales.OrderOf(*GameConfigManager::Instance().GetShopConfig(4)).OfferId, "") << "only the first pack brings more";
}

TEST_F(SalesTest, TheFirstRowDecidesWhetherExtraGemsAreRandom) {
    // The first row has no limits, so the 50 and 100 in the second row are ignored even for that
    // row's own pack, and its gems are doubled instead. StarterPackBuyCount is still 1 from Begin,
    // which does not prevent this bonus.
    ChangeRows<NewRovaConfig>("game", "newchef", [](auto& packs) { packs = {{.ShopItemId = 1}, {.ShopItemId = 4, .LowLimit = 50, .UpLimit = 100}}; });
    const ShopConfig& pack = *GameConfigManager::Instance().GetShopConfig(4);
    EXPECT_EQ(StoreSaleModel::Instance().OrderOf(pack).Rewards.Get(DiamondReward), 2 * pack.Amount);
}

TEST_F(SalesTest, EachSaleHasAButtonUntilItIsSoldOut) {
    // Equal configs in four bundles make four sales, and the special offer adds a fifth button.
    // Purchases are counted per bundle, so buying through one button must leave the other three
    // sales in the list.
    Announce<SGetResBundles>(CommonSaleModel::Instance(), {sale, sale, sale, sale});
    Announce<SGetNewResBundles>(SpecialOfferSaleModel::Instance(), {Special(1)});
    Node& list = *FromXml("<canvas name='Lobby' anchor='fill'><row name='List' size='600 200' spacing='20'/></canvas>").Find("List");
    list.Add<ActivityButtonListController>();
    Play(0.5f);
    Picture("sale-buttons.png");
    ASSERT_EQ(list.ChildCount(), 5);
    Tap(*list.Child(1));
    Play(0.5f);
    Pay("Sale/__Panel/Offers/SaleOffer/BuyButton");
    EXPECT_EQ(Gems(), 120);
    EXPECT_EQ(list.ChildCount(), 4);
}

// A platform's shop may report an order without the game's note.
struct ShopWithoutNotes : Purchases {
    // Buying does nothing here; the test puts orders straight into the list, as if the platform
    // had reported them.
    void Buy(const StoreItem&, const std::string&, Answer) override {}
    std::vector<PaidOrder> Orders() override { return orders; }
    // Empties the whole list whichever id is given, so its size shows whether any order has been
    // finished.
    void Finish(const std::string&) override { orders.clear(); }
    std::vector<PaidOrder> orders;
};

TEST_F(SalesTest, AnOrderWithoutItsNoteWaitsForItsOffer) {
    auto shop = std::make_unique<ShopWithoutNotes>();
    // The reference is taken before the pointer is handed over. The move leaves the object where
    // it is, so the list can be reached as long as this shop is in use.
    std::vector<PaidOrder>& orders = shop->orders;
    Purchases::Use(std::move(shop));
    for (int item : {421, 411}) orders.push_back({std::to_string(item), GameConfigManager::Instance().GetShopConfig(item)->Product_Id, ""});
    // No sale is known yet, so nothing tells what these two items contain. The orders must wait
    // unfinished; finishing them now would lose what was paid for.
    Play(3);
    EXPECT_EQ(Gems(), 0);
    EXPECT_EQ(orders.size(), 2u);
    Announce<SGetResBundles>(CommonSaleModel::Instance(), {sale});
    Announce<SGetNewResBundles>(SpecialOfferSaleModel::Instance(), {Special(1)});
    Play(3);
    // Item 411 belongs to config 11, while a player who never paid is offered config 12. The order
    // is honoured nevertheless, so its 300 gems are added to the 120 of the common sale.
    EXPECT_EQ(Gems(), 120 + 300);
    EXPECT_FALSE(CommonSaleModel::Instance().IsSaleAvailable(*CommonSaleModel::Instance().Sales()[0])) << "the purchase should be counted";
}

}   // namespace
