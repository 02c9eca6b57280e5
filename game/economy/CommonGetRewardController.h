// Shows what the player has just got. It is his already: see the rule that goods are booked before they are shown.
#pragma once

#include "game/economy/RewardUtils.h"
#include "game/ui/windows/UIWindow.h"

class CommonGetRewardController : public UIWindow {
public:
    // One that comes while another is shown waits for its turn.
    static void Open(const RewardList& rewards, std::function<void()> done = {}, const std::string& description = {});
};
