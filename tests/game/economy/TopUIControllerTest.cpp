#include "game/economy/TopUIController.h"

#include "engine/draw/Screen.h"
#include "engine/ui/Label.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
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
    coins.AddCoinByWorldId(2, 999, {});
    DiamondModel::Instance().AddDiamond(50, {});
    Play(1);
    EXPECT_EQ(Number(bar, "TopCoinUI"), "1,240");
    EXPECT_EQ(Number(bar, "TopDiamondUI"), "50");
    Picture("bar.png");
    DiamondModel::Instance().CostDiamond(20, {});
    Frames(1);
    EXPECT_EQ(Number(bar, "TopDiamondUI"), "30") << "what was spent must disappear at once";
}

TEST_F(TopUIControllerTest, WhatAHiddenBarMissedIsNotCountedAgain) {
    TopUIController& bar = *TopUIController::Create(screen, {});
    Frames(1);
    bar.Owner().SetActive(false);
    DiamondModel::Instance().AddDiamond(50, {});
    Play(1);
    bar.Owner().SetActive(true);
    Frames(1);
    EXPECT_EQ(Number(bar, "TopDiamondUI"), "50");
}

TEST_F(TopUIControllerTest, RewardsFlyIntoOneBarOnly) {
    EXPECT_FALSE(TopUIController::InsUi());
    TopUIController* lobby = TopUIController::Create(screen, {}, true);
    TopUIController* other = TopUIController::Create(screen, {});
    EXPECT_EQ(TopUIController::InsUi(), lobby);
    ExpectLog(testing::HasSubstr("already fly into"));
    other->SetData({}, true);
    EXPECT_EQ(TopUIController::InsUi(), lobby);
    lobby->Owner().Destroy();
    EXPECT_FALSE(TopUIController::InsUi());
}
