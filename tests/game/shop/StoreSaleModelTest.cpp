/*
 * Tests the sales on gem packs from the server's announcement to the last reward. Announce plays
 * the server and sends a list of sales, InstantShop plays the payment platform, and Buy and
 * Offered turn the outcome into short strings such as "+120 free" that the tests compare. Progress
 * is kept in the save under the pack and the sale's id, so calling Init and announcing the same
 * sales again acts like a restart of the game. Several tests use this to check that what was
 * earned or ordered survives the restart, the end of the sale or the loss of an order's note.
 */
#include "game/shop/store/StoreSaleModel.h"

#include "engine/sound/Sound.h"
#include "game/config/GameConfigManager.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageCook.h"
#include "game/scenes/SceneFsm.h"
#include "game/shop/store/Orders.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/EventDispatcher.h"
#include "platform/Purchases.h"
#include "proto/shop.pb.h"
#include "tests/game/config/ChangedTables.h"
#include "tests/game/net/ServerFixture.h"
#include "tests/game/ui/WindowFixture.h"

using namespace Tessaly::Network::API::Protocol;

namespace {

// Only the first prize has a weight above 0, so every draw brings Id 1 with its value of 5, and
// the tests can expect exactly 5 gems.
const std::string wheel =
    R"({"spin":[{"Id":1,"Type":101,"Value":5,"Weight":1},{"Id":2,"Type":101,"Value":7,"Weight":0},{"Id":3,"Type":2,"Value":1,"Weight":0}]})";

// A shop in which every purchase succeeds at once.
struct InstantShop : Purchases {
    // The order is stored before done is called, so Orders() already lists it while the answer is
    // being handled.
    void Buy(const StoreItem& item, const std::string& note, Answer done) override {
        sold += item.Product + " ";
        orders.push_back({std::to_string(++count), item.Product, losesNotes ? "" : note});
        done(PurchaseAnswer::Paid, orders.back().Transaction);
    }
    std::vector<PaidOrder> Orders() override { return orders; }
    // Clears the whole list whichever transaction is named, so a test that needs several open
    // orders at once cannot use this shop unchanged.
    void Finish(const std::string&) override { orders.clear(); }
    bool IsPending(const std::string& product) override { return product == awaited; }
    std::vector<PaidOrder> orders;
    int count = 0;
    bool losesNotes = false;
    std::string sold, awaited;
};

class StoreSaleModelTest : public ServerFixture {
protected:
    StoreSaleModelTest() {
        LoadTexts();
        GameConfigManager::InitConfigs();
        SceneFsm::Instance().ClientInited = true;
        PlayerSave().StarterPackBuyCount = 1;
        // One bought pack ends the offer for new chefs, which would hold back the sales that the
        // other tests announce. ANewChefGetsDoubleGemsOnce sets it back to 0.
        NewChefsPacks() = 1;
        DiamondModel::Instance().SetDiamondNumber(0);
        Sound::Instance().SetEffectFolder("Export/Audios/Sound");
        // Called only so that the instance exists before the test starts:
        // AnOrderPaidAfterTheSaleKeepsItsTerms lets a payment arrive without having called Orders
        // itself.
        Orders::Instance();
    }
    // How many packs for new chefs the player has bought; before the first one no other sale runs.
    static Saved<int>& NewChefsPacks() { return PlayerSave().StoreSaleData.GetOrAdd(0).BuyInfo.GetOrAdd("newchef").BuyCount; }
    // One sale as the server sends it. The meaning of the three numbers depends on the type: in
    // BUY_GET_FREE, for example, data1 is how many packs must be bought before the free one. The
    // defaults let a test write just the fields that matter to it.
    struct Sent {
        uint32_t item;
        const char* type;
        int data1, data2, data3;
        std::string config{};
        int style = 0;
        bool ended = false;                              // early
    };
    void Announce(const std::vector<Sent>& sales, uint64_t lasts = 3'600'000) {
        EXPECT_TRUE(LogIn());
        AwaitNoRequests();                               // a late heartbeat would turn back the time, and a sale would never end
        SGetShopConfig reply;
        // Start and end are set around the server's time: the sale began an hour ago and ends
        // after the given milliseconds, by default in an hour.
        auto now = static_cast<uint64_t>(APIManager::Instance().GetServerTime());
        for (const Sent& sale : sales) {
            ShopSaleConfig& sent = *reply.add_shop_sale_configs();
            sent.set_shop_item_id(sale.item);
            sent.set_shop_sale_type(sale.type);
            // The id follows from the pack alone, so a sale that is announced again finds its old
            // progress in the save.
            sent.set_shop_sale_ins_id(fmt::format("s{}", sale.item));
            sent.set_shop_sale_data1(sale.data1);
            sent.set_shop_sale_data2(sale.data2);
            sent.set_shop_sale_data3(sale.data3);
            sent.set_start_time(now - 3'600'000);
            sent.set_end_time(now + lasts);
            sent.set_config(sale.config);
            sent.set_display_style(sale.style);
            sent.set_manual_end(sale.ended);
        }
        server.SetAnswer(reply);
        StoreSaleModel::Instance().RequestActivityInfosFromServer();
        // Waits for the update event, which sets seen. Nothing here resets the flag, so a test
        // that announces a second time must first set it to false, or this returns before the new
        // answer has been handled.
        Await([&] { return seen; });
    }
    // Buys the pack at its price. Returns the gems that it brought, like "+350", and what the pack offers next.
    std::string Buy(int pack) {
        int before = DiamondModel::Instance().DiamondNumber();
        // OrderOf puts the terms of the current sale into the order, so the offer that counts is
        // the one at this moment. The frames after it give the order time to be delivered before
        // the gems are counted.
        Orders::Instance().Buy(sales.OrderOf(*GameConfigManager::Instance().GetShopConfig(pack)));
        Frames(2);
        return fmt::format("+{}{}", DiamondModel::Instance().DiamondNumber() - before, Offered(pack));
    }
    std::string Offered(int pack) {
        StoreSaleModel::Sale sale = sales.GetGemSaleConfig(pack);
        if (!sale) return "";
        // Each answer begins with a space, so that it can follow the gems in Buy and so that the
        // answers for several packs can be joined. A pack without a sale adds nothing.
        return sales.IsSecondDiscountDiscount(*sale) ? " cheaper"
               : sales.IsBuyGetFreeFree(*sale)       ? " free"
               : sales.IsBuyGetSpinSpin(*sale)       ? " spin"
                                                     : " sale";
    }
    StoreSaleModel& sales = StoreSaleModel::Instance();
    Subscription listening = EventDispatcher::Listen<StoreSaleUpdateEvent>([this](const StoreSaleUpdateEvent&) { seen = true; });
    bool seen = false;
};

TEST_F(StoreSaleModelTest, EachKindGoesThroughItsPhases) {
    auto shop = std::make_unique<InstantShop>();
    // Taken before the move. Only the pointer changes hands and the shop stays where it is, so the
    // reference remains valid as long as that shop is in use.
    std::string& sold = shop->sold;
    Purchases::Use(std::move(shop));
    Announce({{1, "HANDSEL_MULTIPLES", 1, 0, 0},
              {1, "HANDSEL_MULTIPLES", 3, 0, 0},     // the same sale keeps its terms
              {3, "BUY_GET_FREE", 2, 1, 0},
              {4, "SECOND_DISCOUNT", 2, 50, 8},
              {5, "BUY_GET_SPIN", 1, 1, 0, wheel}});
    EXPECT_EQ(Offered(1), " sale");
    EXPECT_EQ(Offered(4), "") << "its coupon isn't claimed yet";
    sales.TakeCoupons();
    // The first announced terms count: 50 gems and one more helping of 50. Had the second entry
    // with its 3 replaced them, this would bring more. The next purchase is back to 50.
    EXPECT_EQ(Buy(1), "+100");
    EXPECT_EQ(Buy(1), "+50");
    EXPECT_EQ(Buy(3), "+120 sale");
    EXPECT_EQ(Buy(3), "+120 free");
    const ShopConfig& pack = *GameConfigManager::Instance().GetShopConfig(3);
    EXPECT_TRUE(sales.TakeFree(pack, {}));
    EXPECT_FALSE(sales.TakeFree(pack, {})) << "a second tap";
    // The first purchase at full price unlocks the cheaper one, which brings the same 350 gems but
    // is sold as gems_350_half.
    EXPECT_EQ(Buy(4), "+350 cheaper");
    EXPECT_EQ(Buy(4), "+350");
    EXPECT_EQ(Buy(5), "+800 spin");
    int before = DiamondModel::Instance().DiamondNumber();
    // Kept in a variable so that the second claim below can be tried on the very same sale.
    StoreSaleModel::Sale spin = sales.GetGemSaleConfig(5);
    // Drawing and claiming are two steps. The draw only writes the prize into the save, and the
    // gems arrive with AddSpinReward, so a player who leaves in between loses nothing.
    EXPECT_TRUE(sales.GetBuyGetSpinSpinReward(*spin));
    EXPECT_EQ(PlayerSave().StoreSaleData.GetOrAdd(5).BuyInfo.GetOrAdd("s5").SpinRewardId, 1) << "it stays until it is claimed";
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), before);
    EXPECT_TRUE(sales.AddSpinReward(*spin));
    EXPECT_FALSE(sales.AddSpinReward(*spin)) << "a second tap";
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), before + 5);
    // The seven purchases in order. The free pack is missing because it never goes through the
    // payment platform.
    EXPECT_EQ(sold, "gems_50 gems_50 gems_120 gems_120 gems_350 gems_350_half gems_800 ");
    EXPECT_FALSE(sales.HasGemSaleLive());
}

TEST_F(StoreSaleModelTest, AnOrderPaidAfterTheSaleKeepsItsTerms) {
    auto shop = std::make_unique<InstantShop>();
    InstantShop& paid = *shop;
    Purchases::Use(std::move(shop));
    Announce({{4, "HANDSEL_MULTIPLES", 1, 0, 0}}, 5000);
    // Made while the sale runs, so its terms travel in the note. The payment comes after the 5
    // seconds are over, and must still bring 350 + 350 = 700 gems.
    Order order = sales.OrderOf(*GameConfigManager::Instance().GetShopConfig(4));
    order.Extra.productId = "gems_350";
    std::string note;
    WriteRecord(order, note);
    Play(6);
    EXPECT_EQ(Offered(4), "");
    paid.orders.push_back({"late", "gems_350", note});
    Play(2);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 700);
    EXPECT_EQ(Buy(4), "+350");
}

// Each pack is ordered twice before anything is paid. The payments arrive at the next start, before the server has sent its sales.
TEST_F(StoreSaleModelTest, LatePaymentsDoNotUseUpEarnedPacks) {
    Purchases::Use(std::make_unique<InstantShop>());
    const std::vector<Sent> sold = {{3, "BUY_GET_FREE", 1, 1, 0}, {4, "SECOND_DISCOUNT", 2, 50, 8}, {5, "BUY_GET_SPIN", 1, 1, 0, wheel}};
    Announce(sold);
    sales.TakeCoupons();
    std::vector<Order> orders;
    // All six orders are made before the first payment, so both orders of a pack carry the terms
    // of its first phase.
    for (int pack : {3, 4, 5, 3, 4, 5}) orders.push_back(sales.OrderOf(*GameConfigManager::Instance().GetShopConfig(pack)));
    // Forgets the announced sales, so the payments below have only the orders themselves to go by.
    sales.Init();
    for (const Order& order : orders) {
        Orders::Instance().Buy(order);
        Frames(2);
    }
    seen = false;
    Announce(sold, 5000);
    // The first payment of each pack earns the reward, and the second must not count as taking it.
    EXPECT_EQ(Offered(3) + Offered(4) + Offered(5), " free cheaper spin");
    Play(6);
    // After 6 seconds the 5-second sale is over. The cheaper price was only an offer and ends with
    // it, while the free pack and the spin are already earned and stay.
    EXPECT_EQ(Offered(3) + Offered(4) + Offered(5), " free spin");
    EXPECT_TRUE(sales.TakeFree(*GameConfigManager::Instance().GetShopConfig(3), {}));
    StoreSaleModel::Sale spin = sales.GetGemSaleConfig(5);
    EXPECT_TRUE(sales.GetBuyGetSpinSpinReward(*spin) && sales.AddSpinReward(*spin));
    EXPECT_EQ(Offered(3) + Offered(5), "");
}

TEST_F(StoreSaleModelTest, WhatWasEarnedOutlastsTheSale) {
    Purchases::Use(std::make_unique<InstantShop>());
    std::vector<Sent> sold = {{1, "HANDSEL_MULTIPLES", 1, 0, 0}, {3, "BUY_GET_FREE", 1, 1, 0, "", 1}, {5, "BUY_GET_SPIN", 1, 1, 0, wheel}};
    // Reads sold by reference, so each call sends the list as the test has changed it by then.
    auto announceAgain = [&] {                           // as at the next start
        Frames();
        sales.Init();
        seen = false;
        Announce(sold);
    };
    Announce(sold);
    sales.TakeCoupons();
    Buy(3);
    Buy(5);
    for (Sent& sale : sold) sale.ended = true;
    announceAgain();
    // Pack 1 was never bought, so nothing of its ended sale remains.
    EXPECT_EQ(Offered(1) + Offered(3) + Offered(5), " free spin");
    EXPECT_TRUE(sales.TakeFree(*GameConfigManager::Instance().GetShopConfig(3), {}));
    EXPECT_EQ(sales.GetDisplayItem(), sales.GetGemSaleConfig(5)) << "a sale that is over and used up is in nobody's way";

    EXPECT_TRUE(sales.GetBuyGetSpinSpinReward(*sales.GetGemSaleConfig(5)));
    int before = DiamondModel::Instance().DiamondNumber();
    sold.clear();
    // The first start pays out the drawn prize although the server no longer knows the sale. The
    // second shows that it isn't paid again.
    for (int start = 0; start < 2; ++start) {
        announceAgain();
        EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), before + 5) << "the prize was drawn, and its sale is gone";
    }
    // The purchase windows come one after the other, so each is given a second to open and is then
    // closed until none is left. Behind them the window with the prize must be waiting.
    do Play(1);
    while (UIManager::Instance().CloseWindow("Common/shopPurchase"));
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/CommonGetRewardNew"));
}

TEST_F(StoreSaleModelTest, ANewChefGetsDoubleGemsOnce) {
    auto shop = std::make_unique<InstantShop>();
    bool& losesNotes = shop->losesNotes;
    std::string& awaited = shop->awaited;
    Purchases::Use(std::move(shop));
    NewChefsPacks() = 0;
    ChangeRows<NewRovaConfig>("game", "newchef", [](auto& packs) { packs = {{.ShopItemId = 1}, {.ShopItemId = 3}}; });
    Announce({{4, "HANDSEL_MULTIPLES", 1, 0, 0}});
    PlayerSave().NewRovaBuyState.Set(1, true);
    EXPECT_EQ(Offered(3) + Offered(4), " sale") << "the player had this pack in an older version";
    PlayerSave().NewRovaBuyState.Clear();
    // From here on no new chef's pack counts as bought, so the double gems are offered and the
    // sale on pack 4 is held back.
    EXPECT_FALSE(sales.TryOpenNoticeDialog()) << "the pack for new chefs has its own notice, and the other sale waits";
    EXPECT_EQ(Offered(1), " sale");
    EXPECT_EQ(Offered(4), "");
    // This is the product of pack 3, yet pack 1 loses its offer too: the double gems exist once
    // for both packs, and a pending purchase may already have used them.
    awaited = "gems_120";
    EXPECT_EQ(Offered(1), "") << "the first one waits for somebody's approval";
    awaited.clear();
    // Twice 120. This ends the offer for both packs, so pack 1 brings its plain 50 below, and the
    // sale on pack 4 can start.
    EXPECT_EQ(Buy(3), "+240");
    EXPECT_TRUE(sales.TryOpenNoticeDialog());
    EXPECT_EQ(Buy(3), "+120");
    EXPECT_EQ(Buy(1), "+50");
    losesNotes = true;
    EXPECT_EQ(Buy(4), "+700") << "without its note, an order brings what is offered now";
    EXPECT_EQ(Buy(4), "+350");
}

TEST_F(StoreSaleModelTest, TheCheaperPackIsSoldOnceEvenWithoutItsNote) {
    auto shop = std::make_unique<InstantShop>();
    std::string& awaited = shop->awaited;
    shop->losesNotes = true;
    Purchases::Use(std::move(shop));
    Announce({{4, "SECOND_DISCOUNT", 2, 50, 8}});
    sales.TakeCoupons();
    EXPECT_EQ(Buy(4), "+350 cheaper");
    // The cheaper pack is already being paid for, so it must not be offered a second time in the
    // meantime.
    awaited = "gems_350_half";
    EXPECT_EQ(Offered(4), "") << "it waits for somebody's approval";
    awaited.clear();
    EXPECT_EQ(Buy(4), "+350");
}

TEST_F(StoreSaleModelTest, InvalidSalesAreLeftOut) {
    std::vector<Sent> wrong{{999, "BUY_GET_FREE", 2, 1, 0},
                            {6, "BUY_GET_FREE", 2, 1, 0},
                            {3, "BUY_GET_FREE", 0, 1, 0},
                            {3, "SOMETHING", 1, 1, 0},
                            {4, "SECOND_DISCOUNT", 2, 50, 3},
                            {5, "BUY_GET_SPIN", 1, 1, 0, "no"},
                            {5, "BUY_GET_SPIN", 1, 1, 0, R"({"spin":[]})"},
                            {5, "BUY_GET_SPIN", 1, 1, 0, R"({"spin":[{"Id":1,"Type":-7,"Value":5,"Weight":1}]})"},
                            {1, "HANDSEL_MULTIPLES", -1, 0, 0}};
    // One message is expected for each of the nine entries. The valid sale is added after this
    // loop because it must not cause one.
    for (size_t i = 0; i < wrong.size(); ++i) ExpectLog(testing::HasSubstr("cannot be used"));
    // Uses the same pack as the invalid entry before it, which must not stand in its way.
    wrong.push_back({1, "HANDSEL_MULTIPLES", 1, 0, 0, "", 2});
    Announce(wrong);
    EXPECT_EQ(Offered(1), " sale");
    EXPECT_EQ(sales.GetDisplayItem()->ShopItemId, 1);
    ExpectLog(testing::HasSubstr("its kind is unknown"));
    // Ten minutes on, the first sale still has most of its hour left, so only the new answer can
    // be what removes it.
    SetTime(Clock::Instance().UtcNow() + 600'000);   // when the server is asked again
    seen = false;
    Announce({{1, "NONE", 1, 0, 0}});
    EXPECT_EQ(Offered(1), "") << "an invalid sale takes the place of the pack's old one";
}

TEST_F(StoreSaleModelTest, ACouponIsOfferedUntilItIsClaimed) {
    Announce({{3, "SECOND_DISCOUNT", 3, 50, 8}});
    StoreUIModel::Instance().OpenStore(UIWindowType::Normal, StoreType::Purchase, {});
    EXPECT_EQ(Offered(3), "") << "opening the shop should not claim the coupon";
    // Closing the coupon's window without claiming must not use it up: the second visit has to
    // open it again.
    for (int visit = 0; visit < 2; ++visit) {
        UIManager::Instance().CloseAllWindows();
        EXPECT_TRUE(sales.TryOpenStoreGemDiscountGetCouponDialog());
    }
    Play(0.5f);
    Pictures("store-coupon");
    // CheckButton is the way on from this window: it claims the coupon and leads to the shop.
    EXPECT_FALSE(CanTap("StoreSaleNotice/__Panel/CloseButton"));
    Tap("StoreSaleNotice/__Panel/CheckButton");
    Play(0.5f);
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/StoreUINew"));
    EXPECT_EQ(Offered(3), " sale");
    EXPECT_FALSE(sales.TryOpenStoreGemDiscountGetCouponDialog());
}

TEST_F(StoreSaleModelTest, TheShopShowsEachKindOfSale) {
    WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_BoostStore);   // the player knows the shop
    Purchases::Use(std::make_unique<InstantShop>());
    Announce({{1, "HANDSEL_MULTIPLES", 1, 0, 0},
              {3, "BUY_GET_FREE", 1, 1, 0},
              {4, "SECOND_DISCOUNT", 3, 50, 8},
              {5, "BUY_GET_SPIN", 1, 1, 0, wheel}});
    sales.TakeCoupons();
    StoreUIModel::Instance().OpenStore(UIWindowType::Normal, StoreType::Purchase, {});
    Play(4);                                         // the shop scrolls on to the gems
    // One purchase each is enough under these terms to bring pack 3 to its free pack and pack 5 to
    // its spin, so the picture shows the kinds in different phases.
    Buy(3);
    Buy(5);
    for (int pack = 0; pack < 2; ++pack) {           // one window after the other
        Play(1);
        Tap("shopPurchase/Button");
        Play(4);
    }
    Pictures("store-sales");
    // Found by its place in the list, so the index must change if the order of the packs does.
    Node& spin = *At("StoreUINew/Whole/List/Viewport/Content/Gems").Child(3)->Find("SpinButton");
    Tap(spin);
    Play(0.5f);
    Tap("StoreSaleBuyGetSpinSpin/__Panel/SpinButton");
    Play(0.5f);
    Pictures("store-spin");
    // Gives the wheel time to stop before the prize can be claimed.
    Play(3);
    Tap("StoreSaleBuyGetSpinSpin/__Panel/ClaimButton");
    Play(1);
    Tap("CommonGetRewardNew/Button");
    Play(4);
    // Each call opens the notice of one kind of sale, so closing it and calling again has to bring
    // another kind rather than the same one.
    EXPECT_TRUE(sales.TryOpenNoticeDialog());
    Play(0.5f);
    Pictures("store-notice");
    UIManager::Instance().CloseWindow("Common/StoreSaleNotice");
    EXPECT_TRUE(sales.TryOpenNoticeDialog());        // of the next kind
    Play(0.5f);
    Pictures("store-notice-deal");
    Tap("StoreSaleNotice/__Panel/InfoButton");
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/TipBox"));
}

}   // namespace
