// What comes each day: presents, tasks, the wheel; and achievements.
#include "game/debug/DebugMenu.h"
#include "game/meta/achievement/AchievementModel.h"
#include "game/meta/dailytask/DailyTaskModel.h"
#include "game/net/GameDay.h"
#include "game/save/StorageCook.h"

using DebugMenu::Tell;

static const DebugArea days("Days", {
    {"All tasks are done", [] { DailyTaskModel::Instance().Debug_finishAllDailyTask(); }},
    {"Other tasks", [] { DailyTaskModel::Instance().Debug_refreshDailyTask(); }},
    {"He was here yesterday", [] {
         DebugMenu::Close();
         PlayerSave().LastLoginDay = PlayerSave().LastClaimDailyBonusDay = GameDay::Number(GameDay::Now()) - 1;
     }},
    {"Forget the wheel", [] {
         auto& wheel = PlayerSave().SpinData;
         wheel.Id.Clear();
         wheel.Time.Clear();
         wheel.IsOpenMode.Clear();
         Tell("OK");
     }},
    {"An achievement's progress", "how far, which", [](int value, int id) {
         if (!AchievementModel::Instance().Entry(id)) return Tell("There is no such achievement");
         AchievementModel::Instance().Debug_ChangerProgressInfo(id, value);
     }},
    {"Forget the achievements", [] { AchievementModel::Instance().Debug_CleanAchievementData(); }},
});
