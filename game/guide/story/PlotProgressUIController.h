// The story's own bar: how far one of its rows has come, and when it is full what that brings.
#pragma once

#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIWindow.h"
#include "views/PlotProgressUIView.h"

class PlotProgressUIController : public WindowOf<PlotProgressUIView> {
public:
    // Of a row of StoryModel. What a full one brings is the player's at once. False: there is no such row.
    static bool Open(int storyDataId, int progress);

private:
    Routine Show(int progress, int needed, RewardList rewards);
};
