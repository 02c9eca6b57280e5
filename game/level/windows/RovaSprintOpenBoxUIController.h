// A chef's box opens, and shows what was in it. That is the player's already, as with every CommonGetRewardController.
#pragma once

#include "game/economy/CommonGetRewardController.h"

class RovaSprintOpenBoxUIController : public CommonGetRewardController {
public:
    // `done` comes once, however the window ends, and also when there was nothing to show.
    static void Open(RewardList rewards, std::function<void()> done = {});
    static void Open(const std::string& rewards, std::function<void()> done = {}) { Open(CommonUtils::RewardStringToData(rewards), std::move(done)); }

private:
    void OpenBox(const RewardList& rewards);
};
