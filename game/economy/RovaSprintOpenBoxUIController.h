// A chef's box opens, and shows what was in it. The player has received it already, as with every CommonGetRewardController.
#pragma once

#include "game/economy/CommonGetRewardController.h"

class RovaSprintOpenBoxUIController : public CommonGetRewardController {
public:
    static constexpr const char* Path = "Common/RovaSprintOpenBoxUI";
    // `done` is called once, however the window closes, and also if there is nothing to show.
    static void Open(const Arriving& rewards, std::function<void()> done = {}, const RewardStyle& style = {});

    // The same with another box, whose window needs a WINDOW(RovaSprintOpenBoxUIController, ...). `prepare` may change its pictures.
    static void OpenAs(const std::string& path, const Arriving& rewards, std::function<void()> done = {},
                       const std::function<void(Node& window)>& prepare = {}, const RewardStyle& style = {});

private:
    void OpenBox(const Arriving& rewards, RewardStyle how);
};
