// What comes each day: presents, tasks, the wheel; and achievements.
#include "game/core/GameDay.h"
#include "game/debug/DebugMenu.h"
#include "game/meta/achievement/AchievementModel.h"
#include "game/meta/dailytask/DailyTaskModel.h"
#include "game/save/StorageCook.h"

using DebugMenu::Tell;

static const DebugArea days("Days", {
    {"Finish all daily tasks", [] { DailyTaskModel::Instance().Debug_finishAllDailyTask(); }},
    {"Replace the daily tasks", [] { DailyTaskModel::Instance().Debug_refreshDailyTask(); }},
    {"The last visit was yesterday", [] {
         DebugMenu::Close();
         PlayerSave().LastLoginDay = PlayerSave().LastClaimDailyBonusDay = GameDay::Number(GameDay::Now()) - 1;
     }},
    {"Reset the wheel", [] {
         auto& wheel = PlayerSave().SpinData;
         wheel.Id.Clear();
         wheel.Time.Clear();
         wheel.IsOpenMode.Clear();
         Tell("OK");
     }},
    {"Set an achievement's progress", "how far, which", [](int value, int id) {
         if (!AchievementModel::Instance().Entry(id)) return Tell("There is no such achievement");
         AchievementModel::Instance().Debug_ChangerProgressInfo(id, value);
     }},
    {"Reset all achievements", [] { AchievementModel::Instance().Debug_CleanAchievementData(); }},
});
