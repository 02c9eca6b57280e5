// The fund, the daily packs and the discount.
#include "engine/ui/Label.h"
#include "game/activity/daily_pack/ThanksGivingPackActivityModel.h"
#include "game/activity/discount/BlackFridayActivityModel.h"
#include "game/activity/fund/ThanksGivingFundActivityModel.h"
#include "game/activity/fund/ThanksGivingFundUIController.h"
#include "game/config/Text.h"
#include "game/economy/BillModel.h"
#include "game/economy/DiamondModel.h"
#include "game/shop/store/Orders.h"
#include "game/ui/EventDispatcher.h"
#include "tests/game/activity/SeasonFixture.h"

namespace {

class HolidaySalesTest : public SeasonFixture {
protected:
    template <class Model>
    Model& StartSeason(const std::string& season) {
        Save().MaxLevel = 1011;
        Save().StarterPackBuyCount = 1;              // a player who has never paid sees other offers first
        Publish(season);
        Load();
        Model& model = Model::Instance();
        Await([&] {   // as a scene does when files have come
            ActivityModel::Instance().CheckActivityResState();
            return model.state() == ActivityEntity::State::Running;
        });
        Frames(2);
        return model;
    }
    void Pay() {
        Play(0.4f);                                  // else it would be half a double click
        Tap("AwaySheet/Panel/List/Content/Choice1");
        Play(0.1f);
    }
    static std::string Balance() {
        return fmt::format("{} gems, {} bills", DiamondModel::Instance().DiamondNumber(), BillModel::Instance().BillNumber());
    }
};

TEST_F(HolidaySalesTest, TheFundPaysOnceADay) {
    auto& fund = StartSeason<ThanksGivingFundActivityModel>("activities/fund");
    using enum ThanksGivingFundActivityModel::Stage;
    EXPECT_TRUE(fund.AutoOpenUI());
    EXPECT_FALSE(fund.SignIn());
    fund.Buy();
    Pay();
    ASSERT_EQ(fund.GetStage(0), E_CanClaim);
    EXPECT_EQ(Balance(), "0 gems, 0 bills") << "the fund must pay only day by day";
    auto stages = [&] {
        std::string all;
        for (int i = 0; i < 7; ++i) all += "b-xoO"[static_cast<int>(fund.GetStage(i))];
        return all;
    };
    int64_t midnight = (noon / day + 1) * day;
    struct Case {
        int64_t now;
        const char *before, *after, *held;
    };
    for (const Case& each : {Case{midnight - 1000, "oOOOOOO", "xOOOOOO", "100 gems, 0 bills"},
                             Case{midnight, "xoOOOOO", "xxOOOOO", "100 gems, 40 bills"},
                             Case{midnight + 3 * day, "xx--oOO", "xx--xOO", "200 gems, 40 bills"},
                             Case{midnight + 5 * day, "xx--x-o", "xx--x-x", "330 gems, 40 bills"},
                             Case{midnight + 6 * day, "xx--x-x", "xx--x-x", "330 gems, 40 bills"}}) {
        SetTime(each.now);
        EXPECT_EQ(stages(), each.before);
        bool due = fund.CanSignIn();
        EXPECT_EQ(fund.SignIn() != nullptr, due);
        EXPECT_FALSE(fund.SignIn());
        EXPECT_EQ(stages(), each.after);
        EXPECT_EQ(Balance(), each.held);
    }
    ThanksGivingFundUIController::Open();
    Frames(2);
    EXPECT_TRUE(At("FundMainUI/__Panel/DescribeText").ActiveInTree()) << "the day after the last one must have its text, too";
    Play(0.5f);
    Tap("FundMainUI/__Panel/HelpButton");
    Play(0.7f);
    Pictures("fund-help");
    Tap("FundHelpUI");
    SetTime(noon + 8 * day);
    EXPECT_FALSE(fund.IsShown()) << "nothing is left to claim";
}

// The player may still be cooking when the payment comes.
TEST_F(HolidaySalesTest, AFundBoughtJustBeforeMidnightLosesNoDay) {
    auto& fund = StartSeason<ThanksGivingFundActivityModel>("activities/fund");
    using enum ThanksGivingFundActivityModel::Stage;
    int64_t midnight = (noon / day + 1) * day;
    SetTime(midnight - 60'000);
    fund.Buy();
    Pay();
    EXPECT_EQ(fund.GetStage(0), E_CanClaim);
    SetTime(midnight + day - 1000);
    EXPECT_EQ(fund.GetStage(0), E_CanClaim);
    EXPECT_TRUE(fund.SignIn());
    EXPECT_EQ(fund.GetStage(1), E_CanClaim) << "this day has a present of its own";
    SetTime(midnight + day);
    EXPECT_EQ(fund.GetStage(1), E_Missed);
    EXPECT_EQ(fund.GetStage(2), E_CanClaim);
}

TEST_F(HolidaySalesTest, WhoeverComesEachEveningMissesNoDayOfTheFund) {
    auto& fund = StartSeason<ThanksGivingFundActivityModel>("activities/fund");
    fund.Buy();
    Pay();
    for (int evening = 0; evening < 7; ++evening) {
        int64_t now = noon / day * day + evening * day + (evening % 2 ? 23 : 26) * day / 24;   // 18 or 21 o'clock in New York
        SetTime(now);
        Clock::Instance().SetUtc(now, -5 * 3600);
        EXPECT_TRUE(fund.SignIn()) << evening;
    }
}

// The second payment, and one that comes too late for all days, bring everything at once.
TEST_F(HolidaySalesTest, ASecondOrLatePaymentForTheFundPaysAtOnce) {
    auto& fund = StartSeason<ThanksGivingFundActivityModel>("activities/fund");
    Order order{.ShopItemId = 441, .OfferId = fund.ActivityId()};
    order.Rewards[101] = 410;
    Orders::Instance().GiveFree(order);
    EXPECT_EQ(Balance(), "0 gems, 0 bills");
    Orders::Instance().GiveFree(order);
    EXPECT_EQ(Balance(), "410 gems, 0 bills");
    order.OfferId = "another season";
    Orders::Instance().GiveFree(order);
    EXPECT_EQ(Balance(), "820 gems, 0 bills");
}

TEST_F(HolidaySalesTest, AFundPaidTooLateForAWholeLastDayPaysAtOnce) {
    auto& fund = StartSeason<ThanksGivingFundActivityModel>("activities/fund");
    SetTime(fund.RewardEndTime() - 6 * day - 1000);
    Order order{.ShopItemId = 441, .OfferId = fund.ActivityId()};
    order.Rewards[101] = 410;
    Orders::Instance().GiveFree(order);
    EXPECT_EQ(Balance(), "410 gems, 0 bills");
}

TEST_F(HolidaySalesTest, AFundEndedEarlyPaysItsRemainingDays) {
    auto& fund = StartSeason<ThanksGivingFundActivityModel>("activities/fund");
    fund.Buy();
    Pay();
    EXPECT_TRUE(fund.SignIn());
    EXPECT_TRUE(fund.ClaimRemainingDays().Empty()) << "the fund still runs";
    Publish("activities/fund", {{R"("run")", R"("ended": true, "run")"}});
    Load();
    EXPECT_EQ(fund.ClaimRemainingDays().Get(DiamondReward), 310);
    EXPECT_TRUE(fund.ClaimRemainingDays().Empty());
    EXPECT_EQ(Balance(), "410 gems, 120 bills");
}

TEST_F(HolidaySalesTest, AFundPaidAtTheNextStartStillRuns) {
    StartSeason<ThanksGivingFundActivityModel>("activities/fund").Buy();
    Play(0.1f);
    Tap("AwaySheet/Panel/List/Content/Choice4");     // paid at the next start
    Play(0.2f);
    Restart();
    SeasonFixture::SetUp();
    Orders::Instance();
    Play(1.5f);
    auto& fund = StartSeason<ThanksGivingFundActivityModel>("activities/fund");
    Play(1.5f);
    EXPECT_EQ(Balance(), "0 gems, 0 bills");
    EXPECT_TRUE(fund.CanSignIn());
}

TEST_F(HolidaySalesTest, PacksAreLimitedPerDay) {
    auto& packs = StartSeason<ThanksGivingPackActivityModel>("activities/packs");
    UIManager::Instance().OpenWindow("ActivityDayLimitPurchase/ActivityDayLimitPurchaseMainUI", UIWindowType::PopupTip);
    Play(0.5f);
    Pictures("packs");
    for (int left = 3; left > 0; --left) {
        EXPECT_EQ(packs.GetLeft(), left);
        packs.Buy(packs.Configs[left == 3 ? 1 : 0]);
        Pay();
    }
    EXPECT_EQ(Balance(), "170 gems, 70 bills");
    packs.Buy(packs.Configs[0]);
    Play(0.1f);
    EXPECT_FALSE(CanTap("AwaySheet/Panel/List/Content/Choice1")) << "all of today's packs are sold";
    SetTime(noon + day);
    EXPECT_EQ(packs.GetLeft(), 3);
}

TEST_F(HolidaySalesTest, TheDiscountLastsADayOrUntilAllIsBought) {
    auto& sale = StartSeason<BlackFridayActivityModel>("activities/discount");
    EXPECT_NEAR(static_cast<double>(sale.GetActivityLeftTime()), day, 2000) << "from when the player can first see it";
    SetTime(noon + day / 2);
    ActivityModel::Instance().Forget();
    Load();
    Frames(3);
    EXPECT_NEAR(static_cast<double>(sale.GetActivityLeftTime()), day / 2, 1000) << "the day must not begin again";
    Save().ActivityDataNew.ActivityBlackFriday.Clear();
    ActivityModel::Instance().Forget();
    Load();
    Frames(3);
    EXPECT_NEAR(static_cast<double>(sale.GetActivityLeftTime()), day, 1000) << "but it must for another save";
    const std::string window = "ActivityLimitTimeDiscount/ActivityLimitTimeDiscountMainUI";
    UIManager::Instance().OpenWindow(window, UIWindowType::PopupTip);
    Play(0.5f);
    Pictures("discount");
    Tap(*At("ActivityLimitTimeDiscountMainUI/__Panel/Packs").Child(1)->Find("Rewards")->Child(1));
    Play(0.3f);
    Pictures("discount-tip");
    EXPECT_EQ(At("TipBox").GetBelow<Label>()->Text(), Text("boost_desc_12"));
    UIManager::Instance().CloseWindow("Common/TipBox");
    sale.Buy(sale.Configs[0]);
    Pay();
    EXPECT_EQ(Balance(), "100 gems, 40 bills");
    EXPECT_TRUE(sale.IsActivityOpened());
    sale.Buy(sale.Configs[0]);
    Play(0.1f);
    EXPECT_FALSE(CanTap("AwaySheet/Panel/List/Content/Choice1"));
    sale.Buy(sale.Configs[1]);
    Pay();
    Play(0.5f);
    EXPECT_FALSE(sale.IsActivityOpened());
    EXPECT_TRUE(UIManager::Instance().GetUIWindow(window)) << "the player closes the window";
}

// Such an order must count as one of today's packs, and as one of the bags.
TEST_F(HolidaySalesTest, AnOrderWithoutDetailsBringsWhatIsSoldNow) {
    auto& packs = StartSeason<ThanksGivingPackActivityModel>("activities/packs");
    Orders::Instance().GiveFree({.ShopItemId = packs.Configs[1].ProductId});
    EXPECT_NE(Balance(), "0 gems, 0 bills");
    EXPECT_EQ(packs.GetLeft(), 2);
    std::string before = Balance();
    auto& sale = StartSeason<BlackFridayActivityModel>("activities/discount");
    Orders::Instance().GiveFree({.ShopItemId = sale.Configs[1].ProductId});
    EXPECT_NE(Balance(), before);
    EXPECT_TRUE(sale.IsBuy(sale.Configs[1].Id));
}

}  // namespace
