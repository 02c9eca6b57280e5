// A level of an event, as its start window shows it.
#pragma once

#include "game/activity/framework/EActivityType.h"
#include "game/config/activity/HolidayTables.h"
#include "game/level/session/LevelGoals.h"
#include "game/level/windows/BoostModel.h"

enum class ActivityLevelState { Unlock, Normal, Passed };

struct ActivityLevelModel {
    const ActivityLevelConfig* LevelCfg = nullptr;
    ActivityLevelState State = ActivityLevelState::Normal;
};

class ActivityLevelStartModel {
public:
    explicit ActivityLevelStartModel(const ActivityLevelModel& level);
    void Refresh();                                  // what the player has of the boosts

    const ActivityLevelModel& TheLevelModel;
    GlobalLimitType TheGlobalLimitType = GlobalLimitType::PeopleNum;
    std::vector<BoostModel> Boosts;                  // those that are offered
};

// The player has claimed what a stage of an event brings.
struct ActivityStageCompletedEvent {
    EActivityType ActivityType{};
    int StageID = 0;
};
