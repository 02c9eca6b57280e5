/*
 * Follows orders from the payment sheet to the player's goods and checks that each payment brings
 * them exactly once, whatever comes between. The first tests buy through the simulated sheet and
 * compare the text of Held; others put a RepeatingShop in its place, which reports orders again
 * and again. The save's PaidOrders remembers each order by its id, with false while its goods are
 * outstanding and true once they are delivered. Further tests let goods wait for a better moment
 * in a level, kill the game between two file changes, or replace the save by another one from the
 * server.
 */
#include "game/shop/store/Orders.h"

#include "engine/core/Device.h"
#include "engine/data/Files.h"
#include "engine/data/Worker.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/core/EventManager.h"
#include "game/economy/BillModel.h"
#include "game/economy/CommonGetRewardController.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/economy/ItemController.h"
#include "game/level/windows/PauseController.h"
#include "game/net/ProfileSync.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/UIManager.h"
#include "platform/Purchases.h"
#include "server/Player.h"
#include "tests/game/level/LevelFixture.h"
#include "tests/game/net/Reported.h"
#include "tests/game/net/ServerFixture.h"

#include <sys/wait.h>
#include <unistd.h>

namespace {

// The answers that the simulated payment sheet offers.
enum Answer { Buy, Fail, Later, NextStart, Cancel };

class OrdersTest : public Fixture {
protected:
    OrdersTest() { Begin(); }

    // Makes the game ready to sell. The last line only creates Orders, so that it also takes care
    // of orders left over from an earlier run before a test buys anything.
    static void Begin() {
        Device::Instance().network = NetworkKind::Local;
        GameConfigManager::InitConfigs();
        SceneFsm::Instance().ClientInited = true;
        Orders::Instance();
    }
    // Goes on with the save in that folder, or with a new one if it is empty. It hides the
    // fixture's method, which would leave out Begin.
    void Restart(const std::string& data) {
        Fixture::Restart(data);
        Begin();
    }
    // Buys and gives the chosen answer on the sheet. Choices are counted from 1, so Buy, which is
    // 0, taps Choice1 and NextStart taps Choice4; Cancel has no choice of its own and closes the
    // sheet.
    void Order(const ::Order& order, Answer answer) {
        Orders::Instance().Buy(order, [this](bool has) { answers += has ? "goods " : "none "; });
        Play(0.4f);                                  // else it would be half a double click
        Tap(answer == Cancel ? "AwaySheet/Panel/CloseButton" : fmt::format("AwaySheet/Panel/List/Content/Choice{}", answer + 1));
        Frames(3);
    }
    // Everything that the orders below can bring, and the number and the sum of the payments, in cents.
    static std::string Held() {
        const auto& player = StorageManager::Instance().GetStorage<StorageCommon>();
        // The unlimited energy is rounded to the nearest hour, as some of it has run out by the
        // time of the check: 23 h 59 min plus the half hour gives 24, where plain division would
        // give 23.
        return fmt::format("{} gems, {} bills, {} boosts, {} h; {} for {}", DiamondModel::Instance().DiamondNumber(),
                           BillModel::Instance().BillNumber(), StoreUIModel::Instance().BoostCount(BoostTypeEnum::E_DoubleProfit),
                           (EnergyModel::Instance().EnergyUnlimitedLeftTime() + 1'800'000) / 3'600'000, player.RevenueCount.Get(),
                           player.RevenueUSDCents.Get());
    }
    std::string answers;
};

struct Case {
    const char* what;
    ::Order order;
    std::string held;
};
const std::string nothing = "0 gems, 0 bills, 0 boosts, 0 h; 0 for 0";

// Tests below pick entries by index, 0 for the gems, 1 for the bag and 3 for the sale, so new
// cases belong at the end.
std::vector<Case> Cases() {
    // Reward 101 stands for gems and 2 for the boosts that Held counts, hence "70 gems" and "4
    // boosts" in the three cases that carry this list.
    RewardList sale;
    sale[101] = 70;
    sale[2] = 4;
    return {{"gems", {.ShopItemId = 4}, "350 gems, 0 bills, 0 boosts, 0 h; 1 for 499"},
            {"bag", {.ShopItemId = 6}, "160 gems, 15 bills, 3 boosts, 0 h; 1 for 299"},
            {"energy", {.ShopItemId = 2}, "0 gems, 0 bills, 0 boosts, 24 h; 1 for 199"},
            {"sale", {.ShopItemId = 422, .OfferId = "7", .Rewards = sale}, "70 gems, 0 bills, 4 boosts, 0 h; 1 for 99"},
            {"offer", {.ShopItemId = 411, .OfferId = "7_0", .Rewards = sale}, "70 gems, 0 bills, 4 boosts, 0 h; 1 for 499"},
            {"boosts", {.ShopItemId = 481, .OfferId = "boost1", .Rewards = sale}, "70 gems, 0 bills, 4 boosts, 0 h; 1 for 99"},
            {"cheaper", {.ShopItemId = 8, .OfferId = "4/s"}, "350 gems, 0 bills, 0 boosts, 0 h; 1 for 249"}};
}

// Tries 7 goods with 5 answers and looks at three moments: right after the answer only Buy has
// delivered, after a while Later has too, and after a restart NextStart as well. The restart also
// shows that what was delivered before doesn't come twice.
TEST_F(OrdersTest, OnlyPaidOrdersAreDeliveredAndOnlyOnce) {
    for (const Case& bought : Cases())
        for (Answer answer : {Buy, Fail, Later, NextStart, Cancel}) {
            SCOPED_TRACE(fmt::format("{}, answer {}", bought.what, static_cast<int>(answer)));
            // A folder for each pair, such as sale3, so that every run begins with an empty save
            // and its restart finds just its own orders.
            std::string data = fmt::format("{}/{}{}", folder, bought.what, static_cast<int>(answer));
            Restart(data);
            answers.clear();
            Order(bought.order, answer);
            EXPECT_EQ(answers, answer == Buy ? "goods " : "none ");
            EXPECT_EQ(Held(), answer == Buy ? bought.held : nothing);
            Play(12);
            EXPECT_EQ(Held(), answer == Buy || answer == Later ? bought.held : nothing);
            EXPECT_EQ(UIManager::Instance().GetUIWindow("Common/Notice") != nullptr, answer == Fail || answer == NextStart);   // explains why
            Restart(data);
            Play(3);
            EXPECT_EQ(Held(), answer == Fail || answer == Cancel ? nothing : bought.held);
            // The shop has been told about every order that was paid, so none is left to be
            // reported at a later start.
            EXPECT_TRUE(Purchases::Instance().Orders().empty());
        }
}

TEST_F(OrdersTest, LimitedGoodsCannotBeOrderedTwice) {
    const ::Order vip{.ShopItemId = 154}, sale = Cases()[3].order;
    for (const ::Order& once : {vip, sale}) {
        Order(once, Later);
        // While the first payment is pending, the second attempt must not even open the sheet.
        Orders::Instance().Buy(once);
        Frames();
        EXPECT_FALSE(Scene::Instance().Find("AwaySheet")) << once.ShopItemId;
    }
    Play(12);
    EXPECT_TRUE(PlayerSave().IsVIP);
    // Each was paid once: 499 for the VIP and 99 for the sale make 598.
    EXPECT_EQ(Held(), "70 gems, 0 bills, 4 boosts, 0 h; 2 for 598");
}

TEST_F(OrdersTest, ANoticeWaitsUntilTheSceneHasChanged) {
    UIManager::Instance().ShowLoading();
    Orders::Instance().GiveFree({.ShopItemId = 154});
    Frames(3);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/Notice"));
    UIManager::Instance().HideLoading();
    Frames(3);
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("Common/Notice"));
}

// The notice says that the game starts again with another save. It may have come while the player was paying.
TEST_F(OrdersTest, GoodsWaitForALockedNoticeAlsoBelowAnotherOne) {
    NoticeController::Open(Orders::Instance(), {.DescString = "again", .IsLockSystemBack = true});
    Order({.ShopItemId = 4}, Buy);                   // now the notice says that the order is on its way
    Play(3);
    EXPECT_FALSE(NoticeController::IsLockSystemBack()) << "the back key answers the notice that is seen";
    // The locked notice lies below the one about the order, so looking only at the topmost notice
    // would deliver too early, into a save that is about to be replaced.
    EXPECT_EQ(Held(), nothing);
    // The first tap answers the notice about the order, the second one the locked notice.
    for (int question = 0; question < 2; ++question) {
        Tap("Notice/__Panel/OkButton");
        Play(1);
    }
    Play(1);
    EXPECT_EQ(Held(), Cases()[0].held);
}

TEST_F(OrdersTest, ADeliveredOrderClosesNoOtherNotice) {
    // Closes the notices from the top down and returns their texts, so an order's own notice that
    // is still open would add its text to the result.
    auto notices = [this] {
        std::string all;
        UIManager::Instance().CloseWindow("Common/shopPurchase");
        Play(1);
        while (CanTap("Notice/__Panel/OkButton")) {
            all += At("Notice/__Panel/Text").Get<Label>()->Text() + ";";
            Tap("Notice/__Panel/OkButton");
            Play(1);
        }
        return all;
    };
    Order({.ShopItemId = 4}, Later);
    // Lies above the notice that the order is on its way. The delivery has to close that one from
    // underneath and leave this one open.
    NoticeController::Open(Orders::Instance(), {.DescString = "above"});
    Play(12);
    EXPECT_EQ(notices(), "above;");

    NoticeController::Open(Orders::Instance(), {.DescString = "below"});
    Order({.ShopItemId = 4}, Later);
    Play(1);
    Tap("Notice/__Panel/OkButton");                  // the player has read that the order is on its way
    Play(11);
    // The order's notice was gone before the goods came, so closing whatever notice is on top
    // would have hit the wrong one.
    EXPECT_EQ(notices(), "below;");
}

// Platforms report an order until they are told that the goods have arrived, and some even after that.
struct RepeatingShop : Purchases {
    // Answer is the callback type of Purchases here, not the enum above, as names of the base
    // class are found first. Whatever is bought, the same order for gems_350 is listed twice under
    // one id.
    void Buy(const StoreItem&, const std::string& note, Answer done) override {
        orders.push_back({"A1", "gems_350", note});
        orders.push_back(orders.back());
        done(PurchaseAnswer::Paid, "A1");
    }
    std::vector<PaidOrder> Orders() override { return orders; }
    // Forgets nothing, so only the game's own record can keep an order from being delivered again.
    void Finish(const std::string&) override {}
    std::vector<PaidOrder> orders;
};

TEST_F(OrdersTest, ARepeatedOrderIsDeliveredOnce) {
    auto shop = std::make_unique<RepeatingShop>();
    // Use takes over the shop, but the object stays where it is, so the reference can still be
    // used afterwards.
    RepeatingShop& repeating = *shop;
    Purchases::Use(std::move(shop));
    UIManager::Instance().ShowLoading();   // the scene changes while the player pays
    StoreUIModel::Instance().Purchase(4, {});
    Play(2);
    EXPECT_EQ(Held(), nothing);
    UIManager::Instance().HideLoading();
    Play(5);
    EXPECT_EQ(Held(), Cases()[0].held);
    // Both reports are still there, so the goods came once although the order was listed all the
    // time.
    EXPECT_EQ(repeating.orders.size(), 2u);
}

TEST_F(OrdersTest, AnOrderThatWaitedBehindAHundredOthersIsDeliveredOnce) {
    // A1 is the oldest entry and the only one still outstanding. If the hundred newer ones pushed
    // it out, its payment would look new and be counted again.
    PlayerSave().PaidOrders.Set("A1", false);
    for (int later = 0; later < 100; ++later) PlayerSave().PaidOrders.Set(fmt::format("B{}", later), true);
    auto shop = std::make_unique<RepeatingShop>();
    shop->orders = {{"A1", "bag_1", ""}};
    Purchases::Use(std::move(shop));
    Play(5);
    EXPECT_EQ(Held(), "160 gems, 15 bills, 3 boosts, 0 h; 0 for 0") << "its payment was counted before it waited";
}

// Some platforms lose the game's note on an order, or change it.
TEST_F(OrdersTest, OrdersWithoutTheirNoteAreDelivered) {
    auto shop = std::make_unique<RepeatingShop>();
    shop->orders = {{"A1", "gems_50", "what an older version wrote"}, {"A2", "gems_350_half", ""}, {"A3", "bag_1", "{}"}, {"A4", "unknown", ""}};
    Purchases::Use(std::move(shop));
    ExpectLog("Order A4 of unknown cannot be delivered");
    Play(3);
    // Without a usable note the product's name decides. The gems are 2 * 50 + 350 + 160 = 610 and
    // the payments 99 + 249 + 299 = 647; the unknown product adds to neither.
    EXPECT_EQ(Held(), "610 gems, 15 bills, 3 boosts, 0 h; 3 for 647") << "the first gems should be doubled";
}

// A guest who signs in to an account with a game may have fifty.
TEST_F(OrdersTest, OrdersThatArriveTogetherAreShownInOneWindow) {
    auto shop = std::make_unique<RepeatingShop>();
    shop->orders = {{"A1", "gems_50", ""}, {"A2", "bag_1", ""}, {"A3", "gems_50", ""}};
    Purchases::Use(std::move(shop));
    Play(5);
    UIWindow* window = UIManager::Instance().GetUIWindow(CommonGetRewardController::Path);
    ASSERT_TRUE(window);
    std::map<int, int> shown;
    // The counts are summed by id, as the same kind of reward may fill several cells.
    for (ItemController* cell : window->Owner().GetAllBelow<ItemController>()) shown[cell->Id] += cell->Count;
    EXPECT_THAT(shown, testing::Contains(testing::Pair(DiamondReward, DiamondModel::Instance().DiamondNumber())));
    EXPECT_THAT(shown, testing::Contains(testing::Pair(BillReward, 15)));
    window->Close();
    Play(2);
    // A window for each order would have opened the next one by now.
    EXPECT_FALSE(UIManager::Instance().GetUIWindow(CommonGetRewardController::Path));
}

// The goods were sold with newer tables.
TEST_F(OrdersTest, UnknownGoodsWaitForNewerTables) {
    ::Order order{.ShopItemId = 422, .OfferId = "7", .Rewards = {{555, 1}}, .Extra = {.productId = "gems_350"}, .ProductType = ShopProductType::SaleBundle};
    std::string note;
    WriteRecord(order, note);
    auto shop = std::make_unique<RepeatingShop>();
    shop->orders.push_back({"A1", "gems_350", note});
    Purchases::Use(std::move(shop));
    Play(3);
    const auto& orders = PlayerSave().PaidOrders;
    // Recorded but not marked as delivered, so a later version of the tables can still bring the
    // goods.
    EXPECT_TRUE(orders.Contains("A1") && !orders.Get("A1"));
}

// The server may be out of reach for weeks, and without it the game can't tell what a coupon is for.
TEST_F(OrdersTest, AWaitingOrderDoesNotChangeTheSave) {
    auto shop = std::make_unique<RepeatingShop>();
    shop->orders.push_back({"A1", "easter_coupon", ""});
    Purchases::Use(std::move(shop));
    // Time for the order to be recorded and its payment counted, which does change the save, once.
    // Only after that is the version noted.
    Play(3);
    const auto& orders = PlayerSave().PaidOrders;
    ASSERT_TRUE(orders.Contains("A1") && !orders.Get("A1"));
    uint64_t version = StorageManager::Instance().LocalVersion;
    Play(5);
    // The order is looked at again all the time, and writing its entry each time would mean a new
    // version of the save and another upload.
    EXPECT_EQ(StorageManager::Instance().LocalVersion, version);
    EXPECT_FALSE(StorageManager::Instance().SyncForce);
    // The payment is counted as soon as the order is known, even though its goods still have to
    // wait.
    EXPECT_EQ(Held(), "0 gems, 0 bills, 0 boosts, 0 h; 1 for 499");
}

// Buys, and ends the program just before that file change reaches the disk; exits with 100 if there are fewer changes.
[[noreturn]] void BuyAndKill(const std::string& data, const ::Order& order, int changes) {
    bool bought = false;
    Files::SetWatcher([&](std::string_view change, const std::string&) {
        // Renames before the purchase don't count, thanks to the order of the conditions. With
        // changes at 0 the first rename after it ends the program, with 1 the second.
        if (bought && change == "rename" && changes-- == 0) _exit(0);
        return 0;
    });
    auto engine = std::make_unique<Engine>(EngineOptions{.window = false, .smooth = false, .sound = false, .data = data});
    auto frames = [&](int count) {
        while (count-- > 0) {
            engine->Frame(0.1f);
            // Waits for files written on the other thread, so that the changes come in the same
            // order in each run and the count hits a new moment every time.
            Worker::Instance().Finish();
        }
    };
    Device::Instance().network = NetworkKind::Local;
    GameConfigManager::InitConfigs();
    SceneFsm::Instance().ClientInited = true;
    frames(5);
    bought = true;
    Orders::Instance().Buy(order);
    frames(1);
    Scene::Instance().Find("Choice1")->Get<Button>()->Clicked();
    frames(15);
    // Changes made while the engine shuts down are counted too.
    engine.reset();
    _exit(100);
}

// Repeats the purchase in new folders and lets it die one rename later each time, until a child
// gets through and exits with 100. After each kill the game starts again and must hold either all
// of the goods or nothing.
TEST_F(OrdersTest, PaidGoodsSurviveAKillAtAnyMoment) {
    for (const Case& bought : {Cases()[1], Cases()[3]}) {
        // A fork copies only the thread that calls it. With the engine still running, the child
        // would have its data but not its worker.
        engine.reset();
        for (int changes = 0, status = 0, paid = false; status != 100 && !HasFailure(); ++changes) {
            SCOPED_TRACE(fmt::format("{}, after {} files", bought.what, changes));
            std::string data = fmt::format("{}/{}{}", folder, bought.what, changes);
            pid_t child = fork();
            if (child == 0) BuyAndKill(data, bought.order, changes);
            ASSERT_EQ(waitpid(child, &status, 0), child);
            ASSERT_TRUE(WIFEXITED(status));
            status = WEXITSTATUS(status);
            Restart(data);
            Play(2);
            // Stays true for all later kills: once the order was recorded at some moment, goods
            // missing after a later one are an error.
            if (Held() != nothing) paid = true;   // true once the shop has recorded the order
            EXPECT_EQ(Held(), paid ? bought.held : nothing);
            EXPECT_TRUE(Purchases::Instance().Orders().empty());
            engine.reset();
        }
    }
}

// The payment may arrive while the player is cooking, and a window would cost guests.
struct OrdersLevelTest : LevelFixture {};

TEST_F(OrdersLevelTest, LateGoodsAreShownWhenNoGuestsWait) {
    EnterRestaurant(1011);
    StartLevel();
    // The goods come as 1, 99 and 154, in the same order as the names in the reports at the end.
    for (auto [goods, window] : {std::pair(1, "Common/shopPurchase"), {99, "Common/Notice"}, {154, "Common/Notice"}}) {
        SCOPED_TRACE(goods);
        Orders::Instance().GiveFree({.ShopItemId = goods});
        Play(0.1f);
        EXPECT_FALSE(UIManager::Instance().GetUIWindow(window));
        PauseController::Open(*level);
        Play(0.1f);
        // Returns true only if the window was open, so this also checks that the pause has brought
        // it.
        EXPECT_TRUE(UIManager::Instance().CloseWindow(window));
        UIManager::Instance().CloseWindow("Common/Pause");
        Play(0.5f);
    }
    Play(2.5f);
    using testing::HasSubstr;
    EXPECT_THAT(Reported("monetization_i_a_p_event"), testing::ElementsAre(HasSubstr("gems_50"), HasSubstr("remove_ads"), HasSubstr("vip")));
}

// Their window waits until the pack's own gems have landed. By then the player may be back in the kitchen.
TEST_F(OrdersLevelTest, ExtraGemsAreShownWhenNoGuestsWait) {
    EnterRestaurant(1011);
    StartLevel();
    PauseController::Open(*level);
    Orders::Instance().GiveFree({.ShopItemId = 1, .Rewards = {{DiamondReward, 120}}, .Bonus = 70});
    Play(1);
    // Closes the window of the pack itself. The one for the bonus is still waiting when the
    // kitchen goes on.
    Tap("shopPurchase/Button");
    UIManager::Instance().CloseWindow("Common/Pause");
    Play(4);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/shopPurchase"));
    PauseController::Open(*level);
    Play(1);
    // It is the same window again, now with the bonus of 70 instead of the 120 from the pack.
    EXPECT_EQ(At("shopPurchase/Content").Child(0)->Find("Text")->Get<Label>()->Text(), "70");
}

// What was paid for belongs to the player, not to the save that was on the device at that moment.
struct OrdersServerTest : ServerFixture {
    OrdersServerTest() { Begin(); }
    void Begin() {
        GameConfigManager::InitConfigs();
        SceneFsm::Instance().ClientInited = true;
        Orders::Instance();
        // Takes over the decision between the two saves: the conflict is marked as handled, and
        // the server's save is kept until a test resolves it.
        conflicts = EventManager::Instance().Listen<ProfileConflictEvent>([this](const ProfileConflictEvent& event) {
            event.Handled = true;
            offered = event.ServerProfile;
        });
    }
    void BuyGems() {
        Orders::Instance().Buy({.ShopItemId = 4});
        Frames();
        Tap("AwaySheet/Panel/List/Content/Choice1");
    }
    // The player has played on another device, which this one doesn't know yet.
    void BuyInConflict() {
        // The server's save has version 1000, which this device has never seen, so uploading the
        // purchase leads to a conflict.
        server.SetProfile(1, {.version = 1000, .json = R"({"StorageCommon":{"playerId":1},"StorageCook":{"maxLevel":1030}})"});
        BuyGems();
        Await([&] { return offered.has_value(); });
        EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 350);
    }
    Subscription conflicts;
    std::optional<Profile> offered;
};

TEST_F(OrdersServerTest, PaidGemsSurviveAReplacedSave) {
    ASSERT_TRUE(LogIn());
    BuyInConflict();
    // True takes the server's save, which knows nothing of the gems. They have to be added to it
    // again.
    ASSERT_TRUE(ProfileSync::Instance().ResolveProfileConflict(*offered, true));
    Play(3);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 350);
}

// Until then another save may replace the one with the goods.
TEST_F(OrdersServerTest, AnOrderIsKeptUntilTheServerHasItsGoods) {
    ASSERT_TRUE(LogIn());
    Restart(40);                                     // the session has expired, and its renewal takes long
    server.Fail("POST /api/account/login", {.held = true});
    Begin();
    BuyGems();
    Play(3);
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 350);
    // The player has the gems, but only on this device. The shop keeps the order as long as the
    // server doesn't have them.
    EXPECT_FALSE(Purchases::Instance().Orders().empty());
    server.ClearFaults();
    ASSERT_TRUE(LogIn());
    Await([this] {                                   // what has changed since the first upload goes with the next one
        FastFrame();
        return ProfileSync::Instance().RemoteVersionACK() >= StorageManager::Instance().LocalVersion;
    });
    Play(2);
    EXPECT_TRUE(Purchases::Instance().Orders().empty());
}

TEST_F(OrdersServerTest, AnOrderIsKeptWhenThePlayerKeepsTheLocalSave) {
    ASSERT_TRUE(LogIn());
    BuyInConflict();
    server.Fail("PUT /api/profile", {.held = true});
    // False keeps the local save, which then has to be uploaded. As that request is held, the
    // order must not be finished yet.
    ASSERT_TRUE(ProfileSync::Instance().ResolveProfileConflict(*offered, false));
    Play(3);
    EXPECT_FALSE(Purchases::Instance().Orders().empty());
}

// Anna's account has a game from her old phone. On a new one she has played as a guest before she signs in. Ben has another game.
struct OrdersOfAGuestTest : OrdersServerTest {
    OrdersOfAGuestTest() {
        town.Change([](Stores& stores) {
            // The server numbers them 1 for Anna and 2 for Ben, and the guest who comes next gets
            // 3. The tests rely on these ids.
            for (const char* account : {"1001", "1002"}) {
                Player& player = stores.Of<Player>().Add();
                player.facebookId = account;
                player.profile = {.version = 1000, .json = R"({"StorageCommon":{},"StorageCook":{"maxLevel":1030}})"};
            }
        });
    }
    // Starts the game on a device, which is a folder with a save of its own; a known name goes on
    // with what was left there.
    void StartOn(const std::string& device) {
        int64_t now = Clock::Instance().UtcNow();
        // Both belong to the engine that is about to end. Begin subscribes again in the new one.
        conflicts = {};
        offered = {};
        std::filesystem::create_directories(folder + "/" + device);
        Files::Replace(folder + "/" + device + "/social.json", Files::Read(accounts).value());
        Fixture::Restart(folder + "/" + device);
        // The restart sets its own time, while the server's goes on. The devices have to agree
        // with it.
        Clock::Instance().SetUtc(now);
        Clock::Instance().SetTargetFrameRate(1'000'000);
        ConfigurationController::Instance().UseServer(town.Address(), "test");
        Begin();
        AccountManager::Instance().Login();
        PlayUntil([] { return AccountManager::Instance().HasLogin(); });
    }
    // In each conflict the player goes on with the server's save.
    void PlayUntil(const std::function<bool()>& reached) {
        Await([&] {
            FastFrame();
            // The offer is taken out before it is answered, so a new conflict that comes up during
            // the answer isn't wiped out.
            if (offered) ProfileSync::Instance().ResolveProfileConflict(*std::exchange(offered, {}), true);
            return reached();
        });
    }
    void PlayUntilUploaded() {
        // One round could end just before a delivery, with everything uploaded that was there so
        // far. The second one covers what came in the meantime.
        for (int i = 0; i < 2; ++i) {                // goods are delivered once a second, then uploaded
            double later = Clock::Instance().RealTime() + 1.1;
            PlayUntil([later] {
                const ProfileSync& sync = ProfileSync::Instance();
                bool uploaded = !sync.Busy() && !sync.InConflict() && sync.RemoteVersionACK() >= StorageManager::Instance().LocalVersion;
                return uploaded && Clock::Instance().RealTime() > later;
            });
        }
    }
    // The number is both the player's id on the server and the place in the list of accounts,
    // which agree because Anna comes first in both.
    void SignIn(uint64_t account) {
        AccountManager::Instance().BindFacebook(AccountManager::Instance(), {});
        Frames();
        // The sheet doesn't always appear, so it is answered only if it is there.
        if (Scene::Instance().Find("AwaySheet")) Tap(fmt::format("AwaySheet/Panel/List/Content/Choice{}", account));
        PlayUntil([account] { return CurrentPlayerId() == account; });
    }
    static int Gems() { return DiamondModel::Instance().DiamondNumber(); }

    // Has to be declared before the server, whose initializer writes this file and returns its
    // path.
    const std::string accounts = folder + "/accounts.json";
    GameServer town{{.secret = "test", .accounts = [this] {
        Files::Replace(accounts, R"([{"id":"1001","name":"Anna","token":"dev-1001"},{"id":"1002","name":"Ben","token":"dev-1002"}])");
        return accounts;
    }()}};
};

TEST_F(OrdersOfAGuestTest, PaidGemsFollowOnceIntoTheAccountsGame) {
    StartOn("old");
    SignIn(1);
    PlayUntilUploaded();
    StartOn("new");
    StorageManager::Instance().GetStorage<StorageCommon>().Email = "anna@example.org";   // from a letter to support; she is still a guest
    BuyGems();
    // From here on the shop no longer knows the payment, so the gems can reach the account only
    // through what the game itself has recorded.
    PlayUntil([] { return Purchases::Instance().Orders().empty(); });
    PlayUntilUploaded();
    EXPECT_EQ(Gems(), 350);

    std::optional<Profile> given;
    Subscription listens = EventManager::Instance().Listen([&](const ProfileConflictEvent& event) { given = event.ServerProfile; });
    SignIn(1);
    // The level comes from Anna's old game and the gems from the guest's, so both together prove
    // that the goods were added to the right save.
    PlayUntil([] { return PlayerSave().MaxLevel == 1030 && Gems() == 350; });
    ASSERT_TRUE(given);
    ProfileSync::Instance().ResolveProfileConflict(*given, true);   // the same answer again
    PlayUntilUploaded();
    // Answering twice must not add the gems twice, which would make 700.
    EXPECT_EQ(Gems(), 350);
    for (const char* device : {"old", "new"}) {
        StartOn(device);
        PlayUntilUploaded();
        EXPECT_EQ(Gems(), 350) << device;
    }

    // Otherwise one payment would bring gems to every account that signs in here.
    bool out = false;
    AccountManager::Instance().LogoutWithFacebook(AccountManager::Instance(), [&](bool) { out = true; });
    Await([&] { return out; });
    SignIn(2);
    PlayUntilUploaded();
    // Ben uses the same device, but the payment has already gone to Anna's account.
    EXPECT_EQ(Gems(), 0);
}

// The note says that the first gems are doubled.
TEST_F(OrdersOfAGuestTest, DoubledGemsFollowDoubledIfTheirNoteIsLost) {
    struct ForgetfulShop : RepeatingShop {
        // Drops the orders completely, and with them the product's name, so the amount can't be
        // worked out from the shop a second time.
        void Finish(const std::string&) override { orders.clear(); }
    };
    StartOn("new");
    auto shop = std::make_unique<ForgetfulShop>();
    shop->orders = {{"A1", "gems_50", ""}};
    Purchases::Use(std::move(shop));
    PlayUntil([] { return Purchases::Instance().Orders().empty(); });
    // The first purchase of gems_50 brings 2 * 50. The account must get these 100, not the plain
    // 50.
    EXPECT_EQ(Gems(), 100);
    SignIn(1);
    PlayUntil([] { return PlayerSave().MaxLevel == 1030 && Gems() > 0; });
    EXPECT_EQ(Gems(), 100);
}

// Keeps what the disk and the server have at each change of a file, as if the game were killed there, and goes on from each.
TEST_F(OrdersOfAGuestTest, PaidGemsFollowOnceWhereverTheGameIsKilled) {
    struct Moment {
        std::string device;
        std::vector<Player> players;
    };
    std::vector<Moment> moments;
    std::mutex copying;                              // files are also written on the worker's thread
    StartOn("new");
    BuyGems();
    PlayUntil([] { return Gems() == 350; });
    Files::SetWatcher([&](std::string_view change, const std::string&) {
        if (change != "rename") return 0;
        std::lock_guard lock(copying);
        // The name is made before the entry is added, so the first is killed0. The reference stays
        // valid because the lock keeps other threads from adding entries.
        Moment& now = moments.emplace_back(fmt::format("killed{}", moments.size()));
        std::filesystem::copy(folder + "/new", folder + "/" + now.device, std::filesystem::copy_options::recursive);
        town.Change([&](Stores& stores) {
            // The two accounts and the guest, copied at the same moment as the folder. Saves of
            // different moments would test a situation that can't occur.
            for (uint64_t id : {1, 2, 3}) now.players.push_back(*stores.Of<Player>().Find(id));
        });
        return 0;
    });
    PlayUntil([] { return Purchases::Instance().Orders().empty(); });
    SignIn(1);
    PlayUntilUploaded();
    // The runs below rename files too, and must neither add moments nor change the list while it
    // is read.
    Files::SetWatcher({});

    // Guards against a loop that passes because it had hardly anything to check.
    ASSERT_GT(moments.size(), 5u);
    for (const Moment& moment : moments) {
        SCOPED_TRACE(moment.device);
        town.Change([&](Stores& stores) {
            // Puts the server back to the same moment as the device, undoing what the run before
            // has uploaded.
            for (const Player& player : moment.players) *stores.Of<Player>().Find(player.id) = player;
        });
        StartOn(moment.device);
        SignIn(1);
        PlayUntilUploaded();
        // 0 would mean that the gems were lost in the kill, 700 that they came twice.
        EXPECT_EQ(Gems(), 350);
        EXPECT_EQ(PlayerSave().MaxLevel, 1030);
    }
}

}   // namespace
