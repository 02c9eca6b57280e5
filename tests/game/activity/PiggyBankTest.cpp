#include "game/activity/piggy_bank/PiggyBankActivityModel.h"

#include "engine/core/Random.h"
#include "engine/ui/Label.h"
#include "game/activity/piggy_bank/PiggyBankMainUIController.h"
#include "game/activity/piggy_bank/PiggyBankTables.h"
#include "game/economy/DiamondModel.h"
#include "game/lobby/ActivityButtonListController.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/shop/store/Orders.h"
#include "tests/game/activity/SeasonFixture.h"
#include "tests/game/net/Reported.h"

namespace {

class PiggyBankTest : public SeasonFixture {
protected:
    void SetUp() override {
        SeasonFixture::SetUp();
        Save().MaxLevel = 1012;
        Publish("activities/piggybank");
        Load();
        Frames(2);
    }
    static PiggyBankActivityModel& Bank() { return PiggyBankActivityModel::Instance(); }
    static int DiamondsInBank() { return Bank().GetOneData()->DiamondData; }
    void Buy() {
        Tap("PiggyBankMainUI/__Panel/BottomGroup/BuyButton");
        Play(0.1f);
        Tap("AwaySheet/Panel/List/Content/Choice1");
        Play(0.1f);
    }
    static int Diamonds() { return DiamondModel::Instance().DiamondNumber(); }
};

TEST_F(PiggyBankTest, LevelsFillTheBanksAndPurchasesOpenThem) {
    ASSERT_TRUE(Bank().IsActivityOpened());
    for (int up : {90, 220, 600}) {
        ASSERT_EQ(Bank().GetRewardUp(), up);
        EXPECT_EQ(Bank().GetRewardDiamondNumber(), 0);
        while (!Bank().GetIsFull()) {
            int before = DiamondsInBank(), added = Bank().AddRandomDiamondData(1013);
            ASSERT_GT(added, 0);
            ASSERT_EQ(DiamondsInBank(), before + added);
            EXPECT_EQ(Bank().GetRewardDiamondNumber(), DiamondsInBank() < Bank().GetConfig()->RewardDown ? 0 : DiamondsInBank());
        }
        EXPECT_EQ(DiamondsInBank(), up);
        EXPECT_EQ(Bank().AddRandomDiamondData(1013), 0);
        int before = Diamonds();
        PiggyBankMainUIController::Open();
        Play(0.5f);
        Tap("PiggyBankLead");                        // says nothing of first gems: a full bank gets none
        Play(1.2f);
        if (up == 90) Pictures("piggy-full");
        Buy();
        EXPECT_EQ(Diamonds(), before + up);
        Play(1.5f);
        if (up == 90) Pictures("piggy-reward");
        EXPECT_FALSE(UIManager::Instance().GetUIWindow("PiggyBank/PiggyBankMainUI"));
        Tap("PiggyBankReward/PiggyBankReward/RewardButton");
        Play(3);
        EXPECT_EQ(Diamonds(), before + up);
    }
    EXPECT_FALSE(Bank().IsActivityOpened());
    EXPECT_EQ(PiggyBankMainUIController::Open(), nullptr);
}

TEST_F(PiggyBankTest, ANewBankGetsItsFirstDiamondsOnce) {
    PiggyBankMainUIController::Open();
    EXPECT_EQ(DiamondsInBank(), 10);
    Play(0.5f);
    Pictures("piggy-lead");
    Tap("PiggyBankLead");
    Tap("PiggyBankLead");                            // a double tap must skip nothing
    Play(0.5f);
    Tap("PiggyBankLead");
    Play(2);
    Pictures("piggy");
    EXPECT_EQ(At("PiggyBankMainUI/__Panel/MiddleGroup/PiggyBankButton/DialogGroup/NumText").Get<Label>()->Text(), "10");
    Tap("PiggyBankMainUI/__Panel/PromptButton");
    Play(0.5f);
    Pictures("piggy-help");
    Tap("PiggyBankHelp");
    Play(0.5f);
    Tap("PiggyBankMainUI/__Panel/CloseButton");
    Play(0.5f);
    PiggyBankMainUIController::Open();
    EXPECT_EQ(DiamondsInBank(), 10);
}

// The lobby refreshes its buttons each second, also while this one counts.
TEST_F(PiggyBankTest, TheButtonCountsUpWhatHasComeIn) {
    Node& list = FromXml("<row name='List' size='600 200'/>");
    list.Add<ActivityButtonListController>();
    Play(1.5f);
    while (!Bank().GetRewardDiamondNumber()) Bank().AddRandomDiamondData(1013);
    int last = 0;
    for (int frame = 0; frame < 130; ++frame) {
        Play(1 / 60.0f);
        int shown = std::stoi(At("List/PiggyBankButton").GetBelow<Label>()->Text());
        EXPECT_GE(shown, last);
        last = shown;
        if (frame == 20) EventDispatcher::Raise(ActivityUpdateEvent{});
    }
    EXPECT_EQ(last, DiamondsInBank());
}

TEST_F(PiggyBankTest, EachStepIsReported) {
    PiggyBankMainUIController::Open();
    Play(0.5f);
    Tap("PiggyBankLead");
    Play(0.5f);                                      // time to read
    Tap("PiggyBankLead");
    Play(1.2f);
    Tap("PiggyBankMainUI/__Panel/PromptButton");
    Play(0.5f);
    Tap("PiggyBankHelp");
    Play(0.5f);
    Tap("PiggyBankMainUI/__Panel/BottomGroup/CanNotBuyButton");
    Play(2);
    std::vector<std::string> reports = Reported("ops_event");
    for (std::string& line : reports) line = line.substr(line.find("event_action"));
    EXPECT_THAT(reports, testing::ElementsAre(R"(event_action: OPS_EVENT_ACTION_POP_MAIN data1: "1" data2: "0")",
                                              R"(event_action: OPS_EVENT_ACTION_POP_EVENT_PROMOTION data1: "1")",
                                              R"(event_action: OPS_EVENT_ACTION_POP_HELP)",
                                              R"(event_action: OPS_EVENT_ACTION_PLAY data1: "1" data2: "10")"));
}

// The window of the falling gems comes and goes by itself, so the back key must ignore it.
TEST_F(PiggyBankTest, TheBackKeyIgnoresTheFallingGems) {
    UIWindow* gems = UIManager::Instance().OpenWindow("PiggyBank/PiggyBankRewardAni", UIWindowType::PopupTip);
    ASSERT_TRUE(gems);
    UIManager::Instance().GoBack({});
    EXPECT_TRUE(gems->IsOpen() && !gems->IsClosing());
}

// However late the payment comes.
TEST_F(PiggyBankTest, ALateOrderPaysWhatWasPromised) {
    for (int won = 0; won < 50 && Bank().GetRewardDiamondNumber() == 0; ++won) Bank().AddRandomDiamondData(1013);
    ASSERT_GT(Bank().GetRewardDiamondNumber(), 0);
    Order order{.ShopItemId = Bank().GetConfig()->ShopItemId, .OfferId = Bank().ActivityId() + "/1"};
    order.Rewards[101] = Bank().GetRewardDiamondNumber();
    Bank().AddRandomDiamondData(1014);
    int grown = DiamondsInBank(), before = Diamonds();
    Orders::Instance().GiveFree(order);
    EXPECT_EQ(Diamonds(), before + grown) << "the bank has grown during the payment";
    EXPECT_EQ(Bank().GetConfig()->Id, "2");
    Orders::Instance().GiveFree(order);
    EXPECT_EQ(Diamonds(), before + grown + order.Rewards[101]) << "a second order of the same bank brings what it promised";
    EXPECT_EQ(Bank().GetConfig()->Id, "2");
}

// A platform's shop may report an order like this. It must not open another bank.
TEST_F(PiggyBankTest, AnOrderWithoutDetailsOpensTheBankOfItsPrice) {
    while (!Bank().GetIsFull()) Bank().AddRandomDiamondData(1013);
    int first = Bank().GetConfig()->ShopItemId, before = Diamonds();
    Orders::Instance().GiveFree({.ShopItemId = first});
    EXPECT_EQ(Diamonds(), before + 90);
    EXPECT_EQ(Bank().GetConfig()->Id, "2");
    ASSERT_NE(Bank().GetConfig()->ShopItemId, first);
    Orders::Instance().GiveFree({.ShopItemId = first});
    EXPECT_EQ(Diamonds(), before + 90);
    EXPECT_EQ(Bank().GetConfig()->Id, "2");
}

// At the next start the order is delivered before the server has listed the seasons.
TEST_F(PiggyBankTest, ABankPaidAtTheNextStartIsOpenedOnce) {
    while (!Bank().GetIsFull()) Bank().AddRandomDiamondData(1013);
    Bank().Purchase();
    Play(0.1f);
    Tap("AwaySheet/Panel/List/Content/Choice4");
    Play(0.2f);
    Restart();
    SeasonFixture::SetUp();
    Orders::Instance();
    Play(1.5f);
    EXPECT_EQ(Diamonds(), 0);
    Load();
    Play(1.5f);
    EXPECT_EQ(Diamonds(), 90);
    EXPECT_EQ(Bank().GetConfig()->Id, "2");
    EXPECT_TRUE(UIManager::Instance().GetUIWindow("PiggyBank/PiggyBankReward"));
}

TEST_F(PiggyBankTest, ThePlayerDecidesWhenABanksTimeIsOver) {
    Publish("activities/piggybank", {{R"("IsTimeoutClear":false)", R"("IsTimeoutClear":true)"}});
    ActivityModel::Instance().OnNewTables();         // reads the season again
    Load();
    struct Case {
        const char* what;
        bool enough, last;
        std::vector<const char*> taps;
        bool over;
    };
    const char *close = "PiggyBankMainUI/__Panel/CloseButton", *no = "PiggyBankWarning/__Panel/ButtonObject/CancelButton",
               *lead = "PiggyBankLead", *ok = "Notice/__Panel/OkButton";
    for (const Case& each : std::vector<Case>{
             {"too little", false, false, {close, ok}, false},
             {"enough", true, false, {close, no, ok}, false},
             {"enough, and the last one", true, true, {close, no, lead, no, lead}, true},
         }) {
        SCOPED_TRACE(each.what);
        SetTime(noon + 1000);
        Save().ActivityDataNew.ActivityPiggyBank.Clear();
        PiggyBankMainUIController::Open();
        while (CanTap(lead)) Tap(lead);
        Play(0.5f);
        while (each.enough && Bank().GetRewardDiamondNumber() == 0) Bank().AddRandomDiamondData(1013);
        SetTime(each.last ? Bank().EndTime() + 1000 : noon + 15 * day);
        Frames(3);
        for (const char* tap : each.taps) {
            Tap(tap);
            Play(0.5f);
            if (tap == close && each.last) Pictures("piggy-warning");
        }
        EXPECT_FALSE(UIManager::Instance().GetUIWindow("PiggyBank/PiggyBankMainUI"));
        EXPECT_FALSE(UIManager::Instance().GetUIWindow("PiggyBank/PiggyBankWarning"));
        EXPECT_EQ(Bank().IsShown(), !each.over);
        EXPECT_EQ(Bank().GetOneDataEndTime() > 0, !each.over) << "the bank must begin again";
    }
}

// Otherwise the back key would lead from one window to the other for ever.
TEST_F(PiggyBankTest, TheDecisionCanBePostponed) {
    PiggyBankMainUIController::Open();
    while (CanTap("PiggyBankLead")) Tap("PiggyBankLead");
    while (Bank().GetRewardDiamondNumber() == 0) Bank().AddRandomDiamondData(1013);
    SetTime(noon + 15 * day);
    Play(0.5f);
    int diamonds = Bank().GetRewardDiamondNumber();
    for (int back = 0; back < 3; ++back) {
        ASSERT_TRUE(UIManager::Instance().GetUIWindow("PiggyBank/PiggyBankMainUI"));
        UIManager::Instance().GoBack({});
        Play(0.5f);
    }
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("PiggyBank/PiggyBankMainUI"));
    EXPECT_EQ(Bank().GetRewardDiamondNumber(), diamonds);
    PiggyBankMainUIController::Open();
    Play(0.5f);
    Tap("PiggyBankMainUI/__Panel/CloseButton");
    Play(0.5f);
    EXPECT_TRUE(CanTap("PiggyBankWarning/__Panel/ButtonObject/BuyButton"));
}

TEST_F(PiggyBankTest, PaymentsDecideWhichBanksAPlayerGets) {
    std::string json = R"({"activityconfig":[BANK("1"),BANK("2"),BANK("3")],
        "piggylist":[{"Id":1,"PiggyConfigId":2,"NextPiggyId":2},{"Id":2,"PiggyConfigId":1,"NextPiggyId":1},{"Id":3,"PiggyConfigId":3,"NextPiggyId":0}],
        "usergroup":[{"Id":5,"PaymentAmountMin":"-1","PiggyListId":3},
                     {"Id":6,"PaymentAmountMin":"0","PaymentAmountMax":"10","LastPaymentTimeMin":"0","LastPaymentTimeMax":"30","AvgPaymentMin":"0","AvgPaymentMax":"5","PiggyListId":1}]})";
    for (size_t at; (at = json.find("BANK(")) != json.npos;)
        json.replace(at, 9, R"({"Id":)" + json.substr(at + 5, 3) + R"(,"RewardDown":1,"RewardUp":2,"ShopItemId":431,"RandomDropDiamond":[1,2]})");
    auto& tables = PiggyBankActivityConfigManager::Instance();
    ASSERT_TRUE(tables.InitConfigs(json));
    auto chain = [&](int known) {
        std::string ids;
        for (const PiggyBankActivityConfig* bank : tables.GetPiggyBankActivityConfigs(tables.GetUserGroupConfig(known))) ids += bank->Id;
        return ids;
    };
    StorageCommon& player = StorageManager::Instance().GetStorage<StorageCommon>();
    EXPECT_EQ(chain(-1), "3") << "for a player who has never paid";
    player.RevenueCount = 2;
    player.RevenueUSDCents = 1000;
    player.LastRevenueTime = static_cast<uint64_t>(noon - day);
    EXPECT_EQ(chain(-1), "21") << "a chain of banks may lead back";
    EXPECT_EQ(chain(5), "3") << "the player must stay in the same group";
    player.RevenueUSDCents = 1001;
    EXPECT_EQ(chain(-1), "3");
    ExpectLog(testing::HasSubstr("no product 9999"));
    for (const char* bad : {R"({"activityconfig":[]})", R"({"activityconfig":[{"Id":"1","RewardDown":1,"RewardUp":2,"ShopItemId":9999,"RandomDropDiamond":[1,2]}]})", "no"}) {
        ExpectLog(testing::HasSubstr("piggy bank"));
        EXPECT_FALSE(tables.InitConfigs(bad));
    }
    EXPECT_EQ(chain(5), "3");
}

}  // namespace
