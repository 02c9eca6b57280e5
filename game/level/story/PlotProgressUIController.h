// The story's progress bar: shows the progress of one row of StoryModel and, once it is full, the row's rewards.
#pragma once

#include "game/economy/Arriving.h"
#include "game/ui/windows/UIWindow.h"
#include "views/PlotProgressUIView.h"

class PlotProgressUIController : public WindowOf<PlotProgressUIView> {
public:
    // If the bar is full, the player receives the rewards at once. False if there is no such row.
    static bool Open(int storyDataId, int progress);

private:
    Routine Show(int progress, int needed, Arriving rewards);
};
