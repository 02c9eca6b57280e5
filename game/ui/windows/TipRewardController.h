// A bubble that shows what a box holds.
#pragma once

#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIWindow.h"

class TipRewardController : public UIWindow {
public:
    static void ShowTipMsg(const RewardList& rewards, Node& at);
};
