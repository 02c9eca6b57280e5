// The chef's boxes along the levels of a restaurant.
#pragma once

#include <vector>

struct StageRewardConfig;

class StageRewardModel {
public:
    void Init1(int mapId, int levelId);

    std::vector<const StageRewardConfig*> mCurCfgs;         // of the stretch that the level lies in
    int PreLevel = 0;                                       // where that begins
    int NeedAnimStage = -1;                                 // the next box; -1 = all are open
    bool Isfinish = false;                                  // no stretch follows
};
