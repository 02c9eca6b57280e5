#pragma once

#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIWindow.h"
#include "views/PlotProgressUINewView.h"

class LevelCollection;

// After a won level: the way to the chef's next boxes, one level shorter now, and the box that this has opened. What was in it is
// the player's already, see LevelVictoryModel.
class PlotProgressUINewController : public WindowOf<PlotProgressUINewView> {
public:
    static constexpr const char* Path = "Common/PlotProgressUINew";
    static bool HasWay(const LevelCollection& won);         // there are boxes ahead, and the win has led towards them
    // Shows it, and then leaves the level; false: there is nothing to show.
    static bool Check(LevelCollection& won);

private:
    void OnCloseWindow(bool destroy) override;
    Routine CheckAnimation(RewardList opened);
    Routine Exit();

    int _progressSoundId = -1;
};
