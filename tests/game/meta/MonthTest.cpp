// A month of presents: each can be had exactly once, whatever the player does with the device's clock.
#include "game/ads/AdLogicManager.h"
#include "game/config/GameConfigManager.h"
#include "game/core/GameDay.h"
#include "game/economy/DiamondModel.h"
#include "game/meta/bonus/DailyBonusModel.h"
#include "game/meta/bonus/WatchVideoTaskModel.h"
#include "game/meta/dailytask/DailyTaskModel.h"
#include "game/shop/store/SpinModel.h"
#include "tests/game/ads/FakeAdverts.h"
#include "tests/game/meta/MetaFixture.h"

namespace {

// The adverts are faked before a first video can be asked for, and the daily tasks are set up only
// after MetaFixture has loaded the tables they read.
struct MonthTest : MetaFixture {
    MonthTest() {
        FakeAdverts::Use();
        DailyTaskModel::Instance().Init();
        Pass(12 * hour);
    }
    // Claims everything that a visit can bring, twice. Returns the gems that it must bring according to the tables.
    int Visit() {
        // The sum is built from the rewards in the tables, not from the player's balance, so the
        // test can compare the two.
        int gems = 0;
        DailyTaskModel& tasks = DailyTaskModel::Instance();
        tasks.CheckData();
        for (int slot = 0; slot < DailyTaskModel::Slots; ++slot) {
            const TaskConfig& task = *tasks.GetTask(slot);
            if (tasks.GetDailyTaskState(slot) == DailyTaskState::ENDED) continue;
            // The progress is set straight to the count the task asks for, so that it can be
            // claimed without playing a level.
            PlayerSave().LastTaskVavorevProgress.Set(static_cast<size_t>(slot), task.Count);
            if (tasks.ClaimDailyTaskReward(slot, task.Id)) gems += task.Diamond;
            // The second claim of the same task must be refused. If it paid, the balance would
            // also be ahead of the sum.
            EXPECT_FALSE(tasks.ClaimDailyTaskReward(slot, task.Id));
        }
        // The claim stands first in the condition, so each stage is claimed, though only stage 5
        // adds gems to the sum.
        for (const FrenzyPointConfig& stage : GameConfigManager::Instance().FrenzyPointConfigs)
            if (tasks.ClaimActivationReward(stage.Id) && stage.Id == 5) gems += 5;
        // Only a free spin is taken; a paid one would cost something that the sum does not know
        // about.
        SpinModel& wheel = SpinModel::Instance();
        if (wheel.Price(1) == 0)
            for (int sector : wheel.Spin(1)) {
                RewardList won = wheel.RewardsOf(sector);
                if (const int* diamonds = won.Find(101)) gems += *diamonds;
            }
        WatchVideoTaskModel& videos = WatchVideoTaskModel::Instance();
        videos.TryResetTask();
        // This is a copy, so its marks of what was received stay as they were before the first
        // video of this visit.
        std::vector<WatchVideoTaskModel::Step> steps = videos.Steps();
        for (WatchVideoTaskModel::Step& step : steps) {
            if (step.received || !videos.TryShowRewardAd(RewardedVideoPositionEnum::E_MainScene, {})) continue;
            Frames(2);
            if (step.reward == 101) gems += step.count;
            // Without this the wait after a video would make TryShowRewardAd refuse the next step,
            // and the visit would bring less.
            PlayerSave().AdTaskData.LastWatchAdTime = GameDay::Now() - hour;   // as if the player had waited
        }
        return gems;
    }
};

// Plays thirty days in one save and compares the balance with the prediction after each visit, so
// that a failure names the first day that went wrong.
TEST_F(MonthTest, EndsWithWhatTheTablesPredict) {
    auto gemsOf = [](const DailyBonusConfig& present) { return present.Type == BonusType::Diamond ? present.Reward : 0; };
    int expected = DiamondModel::Instance().DiamondNumber(), inARow = 0;
    for (int today = 1; today <= 30; ++today) {
        // Days 1 to 9 have brought the row to 9. The gap sets it to 0, so day 12 must get present
        // 1 again instead of present 3.
        if (today == 10 || today == 11) {             // two days without a visit
            inARow = 0;
            Pass(day);
            continue;
        }
        // The presents repeat after seven days: a row of 0 gives present 1, a row of 6 gives 7,
        // and a row of 7 gives 1 again.
        EXPECT_EQ(DailyBonusModel::Instance().ClaimBonus(1), inARow % 7 + 1) << today;
        // The row grows only here, after the line above has used its old value.
        expected += gemsOf(*DailyBonusModel::Row(inARow++ % 7 + 1));
        expected += Visit();
        if (today == 20) {                            // the player sets the clock back, and then far ahead
            // The shifts add up: one day back, then three ahead, which is two days ahead of the
            // true time. That is why two days are taken off after the loop.
            for (int64_t shift : {-day, 3 * day}) {
                Clock::Instance().SetUtc(Clock::Instance().UtcNow() + shift);
                EXPECT_EQ(DailyBonusModel::Instance().ClaimBonus(1), 0);
                EXPECT_EQ(Visit(), 0);
            }
            Clock::Instance().SetUtc(Clock::Instance().UtcNow() - 2 * day);
        }
        EXPECT_EQ(DiamondModel::Instance().DiamondNumber(), expected) << today;
        Pass(day);
    }
    // If the tables and the claims both brought nothing, the daily comparisons would still hold.
    EXPECT_GT(expected, 200);
}

}  // namespace
