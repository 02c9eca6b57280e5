/*
 * Plays through one day of daily tasks to show that the bonus is paid once, and not before the
 * last task is claimed. The tasks must be set up and the bonus drawn first.
 */
#include "game/spare/TaskBonus.h"

#include "game/meta/dailytask/DailyTaskModel.h"
#include "tests/game/meta/MetaFixture.h"

struct TaskBonusTest : MetaFixture {};

TEST_F(TaskBonusTest, CompletingAllTasksOfADayPaysABonusOnce) {
    DailyTaskModel& tasks = DailyTaskModel::Instance();
    tasks.Init();
    tasks.CheckData();
    EXPECT_FALSE(TaskBonus::ClaimDailyTaskBonusReward()) << "no bonus has been drawn";
    TaskBonus::RefreshDailyBonus();
    EXPECT_GT(TaskBonus::GetDailyTaskBonus().second, 0);
    for (int slot = 0; slot < DailyTaskModel::Slots; ++slot) {
        EXPECT_FALSE(TaskBonus::ClaimDailyTaskBonusReward());
        const TaskConfig* task = tasks.GetTask(slot);
        // Progress is written straight into the save, so that the claim is accepted without
        // playing.
        PlayerSave().LastTaskVavorevProgress.Set(static_cast<size_t>(slot), task->Count);
        EXPECT_TRUE(tasks.ClaimDailyTaskReward(slot, task->Id));
    }
    EXPECT_TRUE(TaskBonus::ClaimDailyTaskBonusReward());
    EXPECT_FALSE(TaskBonus::ClaimDailyTaskBonusReward());
    EXPECT_EQ(TaskBonus::GetDailyTaskBonusState(), DailyTaskBonusState::ENDED);
}
