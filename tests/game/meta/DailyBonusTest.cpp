#include "game/meta/bonus/DailyBonusModel.h"

#include "engine/ui/Label.h"
#include "game/core/GameDay.h"
#include "game/core/ServerClock.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/TopUIController.h"
#include "tests/game/config/ChangedTables.h"
#include "tests/game/meta/MetaFixture.h"

namespace {

using enum DailyBonusModel::BonusState;

struct DailyBonusTest : MetaFixture {
    DailyBonusModel& model = DailyBonusModel::Instance();
};

TEST_F(DailyBonusTest, EachDayBringsTheNextPresentAndAMissedDayTheFirst) {
    struct {
        int pass;                                    // days
        bool claim;
        int today;
    } cases[] = {{0, true, 1}, {1, true, 2}, {1, false, 3}, {1, true, 4}, {1, true, 5},
                 {1, true, 6}, {1, true, 7}, {1, true, 1},  {2, true, 1}, {1, true, 2}};
    for (auto [pass, claim, today] : cases) {
        Pass(pass * day);
        for (int each = 1; each <= 7; ++each)
            EXPECT_EQ(model.GetDailyBonusState(each), each == today ? CanClaim : NotCanClaim) << today << " " << each;
        if (!claim) continue;
        EXPECT_EQ(model.ClaimBonus(1), today);
        EXPECT_EQ(model.ClaimBonus(1), 0);
        EXPECT_EQ(model.GetDailyBonusState(today % 7 + 1), NextDayCanClaim);
    }
}

TEST_F(DailyBonusTest, SettingTheClockAheadBringsNothing) {
    EXPECT_EQ(model.ClaimBonus(1), 1);
    Clock::Instance().SetUtc(Clock::Instance().UtcNow() + day);
    EXPECT_EQ(model.ClaimBonus(1), 0);
}

TEST_F(DailyBonusTest, AClockThatWasAheadCostsNoDay) {
    PlayerSave().LastClaimDailyBonusDay = GameDay::Number(GameDay::Now()) + 2;
    EXPECT_EQ(model.ClaimBonus(1), 0) << "today's present was already claimed";
    Pass(day);
    EXPECT_GT(model.ClaimBonus(1), 0);
}

TEST_F(DailyBonusTest, PresentsComeWithoutAServerToo) {
    EXPECT_EQ(model.ClaimBonus(1), 1);
    Play(2);                                         // so that the save gets written
    Restart(1);
    GameConfigManager::InitConfigs();
    ServerClock::Instance().NoteNoAnswer();
    EXPECT_EQ(DailyBonusModel::Instance().ClaimBonus(1), 2);
    Play(2);
    Restart();
    GameConfigManager::InitConfigs();
    EXPECT_EQ(DailyBonusModel::Instance().ClaimBonus(1), 0) << "the server's answer is awaited";
    ServerClock::Instance().NoteNoAnswer();
    EXPECT_EQ(DailyBonusModel::Instance().GetDailyBonusState(3), NextDayCanClaim) << "no day counts twice";
}

TEST_F(DailyBonusTest, TheCalendarGivesThePresentAndThenCloses) {
    UIManager::Instance().OpenWindow("Common/DailyBonusUI", UIWindowType::PopupTip);
    Play(1);
    Pictures("dailybonus");
    int before = DiamondModel::Instance().DiamondNumber();
    const std::string next = "DailyBonusUI/__Panel/Button/NextButton";
    Pass(day);                                       // midnight comes while it is open
    Tap(next);
    EXPECT_TRUE(model.CheckIsHaveCanClaim()) << "the player must first see what the new day brings";
    Tap(next);
    EXPECT_GT(DiamondModel::Instance().DiamondNumber() + PlayerSave().BoostsData.Get("2"), before);
    Play(3);
    Pictures("dailybonus-claimed");
    Pass(day);                                       // midnight again: tomorrow's present is now today's
    Play(1.1f);
    Tap(next);
    EXPECT_FALSE(model.CheckIsHaveCanClaim());
    Play(3);
    Tap(next);
    Play(0.5f);
    EXPECT_FALSE(UIManager::Instance().GetUIWindow("Common/DailyBonusUI"));
}

TEST_F(DailyBonusTest, APresentHasThePictureOfItsRow) {
    ChangeRows<DailyBonusConfig>("game", "dailybonus", [](auto& rows) { rows[2].Image = "icon_bill"; });
    UIWindow* calendar = UIManager::Instance().OpenWindow("Common/DailyBonusUI", UIWindowType::PopupTip);
    std::vector<std::string> pictures;
    for (const Image* image : calendar->Owner().GetAllBelow<Image>()) pictures.push_back(image->SpriteName());
    EXPECT_THAT(pictures, testing::Contains("UICommon:icon_bill").Times(1));
}

TEST_F(DailyBonusTest, ClosingTheCalendarAtOnceStillShowsTheGems) {
    TopUIController* lobby = TopUIController::Create(FromXml("<canvas anchor='fill'/>"), {});
    UIWindow* calendar = UIManager::Instance().OpenWindow("Common/DailyBonusUI", UIWindowType::PopupTip);
    Play(1);
    Tap("DailyBonusUI/__Panel/Button/NextButton");
    Play(0.3f);                                      // the gems are still flying
    calendar->Close();
    Play(3);
    EXPECT_EQ(lobby->Owner().Find("TopDiamondUI/Text")->Get<Label>()->Text(), std::to_string(DiamondModel::Instance().DiamondNumber()));
}

}  // namespace
