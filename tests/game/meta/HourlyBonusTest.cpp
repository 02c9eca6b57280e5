#include "game/meta/bonus/HourlyBonusModel.h"

#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/economy/DiamondModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/services/ItemChange.h"
#include "game/shop/store/StoreUIModel.h"
#include "tests/game/QuietLobby.h"
#include "tests/game/boot/PlayerFixture.h"
#include "tests/game/meta/MetaFixture.h"

namespace {

struct HourlyBonusTest : MetaFixture {
    HourlyBonusModel& model = HourlyBonusModel::Instance();

    // Makes the button, as the screen of an event does.
    void PlaceCake() {
        WorldGuideManager::Instance().StopAllGuide();
        Node* placed = Templates::Instance().Make("UI/Common/HourlyBonusButton", &FromXml("<canvas name='Screen'/>"));
        EXPECT_EQ(placed->Active(), model.ShouldShowHourlyBonusIcon());
        placed->SetActive(true);                     // even if the player is not far enough for treats
        Frames(2);
    }
    std::string LabelText(const char* label) { return At(cake + label).Get<Label>()->Text(); }
    bool Ready() { return At(cake + "CakeReminder").Active(); }
    void Use(int count) { StoreUIModel::Instance().UseBoost(BoostTypeEnum::E_SmallFood, count, {}); }

    const std::string cake = "Screen/HourlyBonusButton/";
};

TEST_F(HourlyBonusTest, TheCakeBakesByTheServersClock) {
    EXPECT_EQ(model.GetReward(), 1);
    EXPECT_EQ(model.GetReward(), 0);
    Clock::Instance().SetUtc(Clock::Instance().UtcNow() + day);
    EXPECT_EQ(model.GetReward(), 0);
    Clock::Instance().SetUtc(Clock::Instance().UtcNow() - day);
    Pass(4 * hour - 60'000);
    EXPECT_EQ(model.GetReward(), 0);
    Pass(60'000);
    EXPECT_EQ(model.GetReward(), 1);
    EXPECT_EQ(model.TreatCount(), 2);
    PlayerSave().HourlyBonusTime = Clock::Instance().UtcNow() + 900 * day;   // saved by a clock that was ahead
    EXPECT_EQ(model.GetRefreshTime(), 4 * hour);
    Pass(4 * hour);
    EXPECT_EQ(model.GetReward(), 1);
}

TEST_F(HourlyBonusTest, ABrokenSaveStillGivesAValidLevel) {
    for (auto [saved, level] : {std::pair{INT_MIN, 1}, {INT_MAX, 3}}) {
        PlayerSave().HourlyBonusLevel = saved;
        EXPECT_EQ(model.GetHourlyBonusLevel(), level);
    }
}

TEST_F(HourlyBonusTest, DiamondsRaiseTheCakesLevel) {
    EXPECT_EQ(model.GetReward(), 1);
    int64_t due = PlayerSave().HourlyBonusTime;
    EXPECT_FALSE(model.UpLevel());
    DiamondModel::Instance().AddDiamond(90, {});
    EXPECT_TRUE(model.UpLevel());
    EXPECT_EQ(PlayerSave().HourlyBonusTime, due);    // what is in the oven stays there
    EXPECT_TRUE(model.UpLevel());
    EXPECT_FALSE(model.UpLevel());
    EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), 0);
    Pass(4 * hour);
    EXPECT_EQ(model.GetReward(), 3);
}

TEST_F(HourlyBonusTest, TheButtonShowsHowManyTreatsThereAre) {
    PlaceCake();
    EXPECT_TRUE(Ready());
    EXPECT_EQ(LabelText("Text"), "1");
    Picture("cake.png");
    Tap(At("Screen/HourlyBonusButton"));
    EXPECT_EQ(model.TreatCount(), 1);                // given before anything is shown
    WorldGuideManager::Instance().Reopen();
    EXPECT_TRUE(WorldGuideManager::Instance().IsFinished(GuideStepEnum::E_HourlyBonus)) << "the lesson would lead to an empty cake";
    Play(3);
    Pictures("cake-taken");
    EXPECT_EQ(LabelText("Text"), "0/5") << "it hasn't flown there yet";
    Tap("Notice4/__Panel/Button");
    Play(3);
    EXPECT_FALSE(Ready());
    EXPECT_EQ(LabelText("Text"), "1/5");
    EXPECT_THAT(LabelText("Timer/Text"), testing::StartsWith("03:59:"));

    // The store of treats was filled up elsewhere. Once there is room again, the baked ones can be collected.
    StoreUIModel::Instance().AddBoost(BoostTypeEnum::E_SmallFood, 4, {});
    Pass(4 * hour);
    Play(2);
    EXPECT_FALSE(Ready());
    EXPECT_EQ(LabelText("Text"), "5/5");
    Use(1);
    Frames(2);
    EXPECT_TRUE(Ready());
    StoreUIModel::Instance().AddBoost(BoostTypeEnum::E_SmallFood, 1, {});
    Frames(2);
    EXPECT_FALSE(Ready());

    // If nothing is ready, a tap opens the window with the cake's level.
    DiamondModel::Instance().AddDiamond(90, {});
    Tap(At("Screen/HourlyBonusButton"));
    Play(1);
    Pictures("cake-level");
    const std::string grade = "HourlyBonus/__Panel/GradeButton";
    Tap(grade);
    Tap(grade);                                      // a double tap must not buy a level whose price nobody has seen
    EXPECT_EQ(model.GetHourlyBonusLevel(), 2);
    Play(0.7f);
    Tap(grade);
    Frames(2);
    EXPECT_EQ(model.GetHourlyBonusLevel(), 3);
    EXPECT_FALSE(At(grade).Active());
    Play(1);
    Pictures("cake-best");
}

// In a level, a treat calms the guest who has waited longest.
struct TreatsTest : PlayerFixture {};

TEST_F(TreatsTest, ATreatIsUsedOnlyIfAGuestIsThere) {
    Save().MaxLevel = 1035;
    StoreUIModel::Instance().AddBoost(BoostTypeEnum::E_SmallFood, 2, {});
    QuietLobby();
    GameMain::Start();
    GoOnUntil([] { return Level(); });
    const std::string treats = "GameUI/TopGameUI/TopLeftGroup/Counters/Activities/WinStreakGameUI_cake";
    Tap(treats);                                     // no guest is there yet
    EXPECT_EQ(HourlyBonusModel::Instance().TreatCount(), 2);
    Cook(false, 12);
    Tap(treats);
    EXPECT_EQ(HourlyBonusModel::Instance().TreatCount(), 1);
    EXPECT_EQ(At(treats + "/Text").Get<Label>()->Text(), "1");
}

}  // namespace
