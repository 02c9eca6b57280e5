#pragma once

#include "game/economy/Arriving.h"
#include "game/ui/windows/UIWindow.h"
#include "views/PlotProgressUINewView.h"

class LevelCollection;

// Shown after a won level: the way to the chef's next boxes, now one level shorter, and the box that the win has opened. The player
// has already received what was in it, see LevelVictoryModel.
class PlotProgressUINewController : public WindowOf<PlotProgressUINewView> {
public:
    static constexpr const char* Path = "Common/PlotProgressUINew";
    // Shows the window, then leaves the level; false if there is nothing to show.
    static bool Check(LevelCollection& won);

private:
    void OnCloseWindow(bool destroy) override;
    Routine CheckAnimation(Arriving opened);
    Routine Exit();

    int progressSoundId = -1;
};
