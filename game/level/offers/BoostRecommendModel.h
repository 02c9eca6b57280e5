// Suggests a boost to a player who keeps losing.
#pragma once

#include "engine/core/Manager.h"

class LevelCollection;
struct BoostConfig;

class BoostRecommendModel : public Manager<BoostRecommendModel> {
public:
    static bool IsCounted(const LevelCollection& level);     // ordinary levels and feasts count, challenges don't
    int GetContinuousFailureNum() const;                     // levels begun since the last win or advice
    void AddContinuousFailureNum();
    void RecoverContinuousFailureNum();                      // after a win, or when advice was shown

    // The boost that would have helped in the level just lost; null when it is too early for advice, or there is none to give.
    const BoostConfig* Recommend(const LevelCollection& lost) const;
    void OpenBoostRecommendNotice(const BoostConfig& boost); // after a second, over the start window of the next try
};
