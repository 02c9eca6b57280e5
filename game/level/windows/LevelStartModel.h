// What the player learns and chooses before a level.
#pragma once

#include "game/level/session/LevelGoals.h"
#include "game/level/windows/BoostModel.h"

#include <array>
#include <memory>

class LevelModel;

class LevelStartModel {
public:
    explicit LevelStartModel(std::shared_ptr<LevelModel> level) : TheLevelModel(std::move(level)) {}
    void Refresh();                                  // counts the boosts again

    std::shared_ptr<LevelModel> TheLevelModel;
    int LevelIdx = 0;                                // its id
    GamePassTypeEnum ThePassType = GamePassTypeEnum::E_Coin;
    int LevelPassValue = 0;
    GameFailedTypeEnum TheFailedType = GameFailedTypeEnum::E_None;
    GlobalLimitType TheGlobalLimitType = GlobalLimitType::PeopleNum;
    std::array<BoostModel, 3> Boosts;
};
