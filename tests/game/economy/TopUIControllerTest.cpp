/*
 * Checks the bar that shows coins, diamonds and energy. The tests change the models, let frames
 * pass and read the bar's labels. A bar follows the balances by itself, but holds back what is
 * still flying towards it. One bar at a time can be the target of flying rewards, and a bar asks
 * for that role when it is created or through SetData.
 */
#include "game/economy/TopUIController.h"

#include "engine/draw/Screen.h"
#include "engine/ui/Label.h"
#include "game/economy/Arriving.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/economy/RewardUtils.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/ui/windows/UIRoot.h"
#include "tests/game/content/ContentFixture.h"

namespace {

struct TopUIControllerTest : ContentFixture {
    static std::string Number(TopUIController& bar, const char* pill) { return bar.Owner().Find(pill)->Find("Text")->Get<Label>()->Text(); }
    Node& screen = UIRoot::Instance().mRoot();
};

}  // namespace

TEST_F(TopUIControllerTest, FollowsTheBalances) {
    TopUIController& bar = *TopUIController::Create(screen, {});
    CoinModel& coins = CoinModel::Instance();
    coins.AddCoin(1240, {});
    // Coins of another world must not be added to the number, which stays at 1,240.
    coins.AddCoinByWorldId(2, 999, {});
    DiamondModel::Instance().AddDiamond(50, {});
    Play(1);
    EXPECT_EQ(Number(bar, "TopCoinUI"), "1,240");
    EXPECT_EQ(Number(bar, "TopDiamondUI"), "50");
    Picture("bar.png");
    DiamondModel::Instance().CostDiamond(20, {});
    // A gain was given a second to show, but a single frame must do for a loss.
    Frames(1);
    EXPECT_EQ(Number(bar, "TopDiamondUI"), "30") << "what was spent must disappear at once";
}

TEST_F(TopUIControllerTest, WhatAHiddenBarMissedIsNotCountedAgain) {
    TopUIController& bar = *TopUIController::Create(screen, {});
    Frames(1);
    // The bar must take over the balance when it comes back. Adding the missed change on top of it
    // would show 100.
    bar.Owner().SetActive(false);
    DiamondModel::Instance().AddDiamond(50, {});
    Play(1);
    bar.Owner().SetActive(true);
    Frames(1);
    EXPECT_EQ(Number(bar, "TopDiamondUI"), "50");
}

TEST_F(TopUIControllerTest, UnlimitedEnergyBeginsWhenItHasLanded) {
    TopUIController& bar = *TopUIController::Create(screen, {});
    // While this object lives, the hour counts as being in the air. It is created before the
    // booking, so that the bar can't show the hour early, and assigning an empty one lets it land.
    Arriving hour(EndlessEnergyReward, 3600);
    CommonUtils::AddReward(EndlessEnergyReward, 3600, {});
    Play(1);
    EXPECT_THAT(Number(bar, "TopEnergyUI"), testing::StartsWith("0/"));
    hour = {};
    Frames(1);
    EXPECT_EQ(Number(bar, "TopEnergyUI"), "∞");
    // A second has passed since the booking, so slightly less than an hour is left.
    EXPECT_THAT(bar.Owner().FindBelow("TimeGroup")->Get<Label>()->Text(), testing::StartsWith("59:"));
}

TEST_F(TopUIControllerTest, TellsHowLongEnergyTakesOrLasts) {
    TopUIController& bar = *TopUIController::Create(screen, {});
    TopUIController& ofRewards = *TopUIController::Create(screen, {});
    ofRewards.BecomeShow();
    ofRewards.SetEnergyUIActive(true);
    struct {
        // Unlimited time goes before the normal wait: with 4 energy and 300 seconds gone, the bar
        // first shows 59:59 of unlimited energy and, once that is cleared, the 05:00 left of the
        // ten minutes. 7,500 seconds are 2 hours and 5 minutes. From a day on, days and hours are
        // shown.
        int energy, secondsAgo, unlimited;
        const char *number, *time;                   // no time: the energy is full
    } cases[] = {{5, 0, 0, "5/5", ""},        {7, 0, 0, "7/5", ""},       {4, 0, 0, "4/5", "10:00"},      {0, 599, 0, "0/5", "00:01"},
                 {5, 0, 86'400, "∞", "1D0H"}, {5, 0, 7'500, "∞", "2H5M"}, {4, 300, 3'599, "∞", "59:59"},  {4, 300, 0, "4/5", "05:00"}};
    auto isShown = [](TopUIController& each, const char* node) { return each.Owner().Find("TopEnergyUI")->FindBelow(node)->Active(); };
    for (auto& each : cases) {
        SCOPED_TRACE(each.number + std::string(" ") + each.time);
        PlayerSave().Energy = each.energy;
        PlayerSave().LastAddEnergyTime = Clock::Instance().UtcNow() - each.secondsAgo * 1000;
        EnergyModel::Instance().SetEnergyUnlimitedTimeDirectly(each.unlimited * int64_t{1000});
        // Zero-length frames keep the countdown from moving between setting the values and reading
        // them.
        Frames(2, 0);
        // An empty text begins with the terminating zero, so this is false when the energy is
        // full.
        const bool waits = *each.time;
        EXPECT_EQ(Number(bar, "TopEnergyUI"), each.number);
        EXPECT_EQ(isShown(bar, "MaxText"), !waits);
        EXPECT_EQ(isShown(bar, "TimeGroup") ? bar.Owner().FindBelow("TimeGroup")->Get<Label>()->Text() : "", each.time);
        EXPECT_EQ(isShown(bar, "Plus"), waits);
        EXPECT_FALSE(isShown(ofRewards, "TimeGroup") || isShown(ofRewards, "Plus")) << "it only counts what lands";
    }
}

// Boosts flew to the gems, which are hidden above the wheel.
TEST_F(TopUIControllerTest, BoostsFromTheWheelFlyToWhatIsShown) {
    TopUIController& bar = *TopUIController::Create(screen, {});
    bar.SetDiamondUIActive(false);
    Frames(1);
    // With its own target hidden, a boost goes to the coins.
    EXPECT_EQ(bar.IconPosition(RewardType::Boost), bar.CoinPosition());
}

TEST_F(TopUIControllerTest, RewardsFlyIntoOneBarOnly) {
    EXPECT_FALSE(TopUIController::InsUi());
    TopUIController* lobby = TopUIController::Create(screen, {}, true);
    TopUIController* other = TopUIController::Create(screen, {});
    EXPECT_EQ(TopUIController::InsUi(), lobby);
    ExpectLog(testing::HasSubstr("already fly into"));
    // The first bar keeps the role, and the second request is logged and refused.
    other->SetData({}, true);
    EXPECT_EQ(TopUIController::InsUi(), lobby);
    lobby->Owner().Destroy();
    // The role ends with its bar. It doesn't pass to the other one, whose request was refused
    // earlier.
    EXPECT_FALSE(TopUIController::InsUi());
}
