// A chef's box opens, and shows what was in it. That is the player's already, as with every CommonGetRewardController.
#pragma once

#include "game/economy/CommonGetRewardController.h"

struct BoxSounds {
    const char *shakes = "sfx_ui_Utility_OpenChest", *opens = CommonGetRewardController::UsualSound;
};

class RovaSprintOpenBoxUIController : public CommonGetRewardController {
public:
    static constexpr const char* Path = "Common/RovaSprintOpenBoxUI";
    // `done` comes once, however the window ends, and also when there was nothing to show.
    static void Open(RewardList rewards, std::function<void()> done = {}, BoxSounds sounds = {});
    static void Open(const std::string& rewards, std::function<void()> done = {}) { Open(CommonUtils::RewardStringToData(rewards), std::move(done)); }

    // The same with another box, for whose window there is a WINDOW(RovaSprintOpenBoxUIController, ...). `prepare` may change its pictures.
    static void OpenAs(const std::string& path, RewardList rewards, std::function<void()> done = {},
                       const std::function<void(Node& window)>& prepare = {}, BoxSounds sounds = {});

private:
    void OpenBox(const RewardList& rewards, BoxSounds sounds);
};
