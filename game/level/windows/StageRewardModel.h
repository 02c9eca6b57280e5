// The chef's boxes along the levels of a restaurant. They are grouped into stretches, of which one is shown at a time. A box opens when
// its level is the next one to play.
#pragma once

#include "game/config/MapTables.h"
#include "game/economy/RewardUtils.h"

class StageRewardModel {
public:
    void Init1(int mapId, int levelId);
    static RewardList RewardsOf(const StageRewardConfig& box);

    std::vector<StageRewardConfig> mAllCfgs;                // all of the restaurant, with this player's rewards
    std::vector<const StageRewardConfig*> mCurCfgs;         // those of the stretch that the level is in
    const StageRewardConfig* mCurcfg = nullptr;             // the one that winning `levelId` opens; null if none. Ignore it if IsFinished
    int PreLevel = 0;                                       // the level where the stretch begins
    int CurLevel = 0;                                       // number of levels from there
    int NeedAnimStage = -1;                                 // the next box; -1 = all are open
    bool IsFinished = false;                                // no stretch follows

    StageRewardModel() = default;
    StageRewardModel(const StageRewardModel&) = delete;     // it points into itself

private:
    void InitMap99(int levelId);
    void SelectStretch(int target);
};
