// Put on a node that represents a reward: when it is destroyed, the reward flies from there to its place in the lobby.
#pragma once

#include "engine/core/Component.h"

class CommonRewardItemFlyController : public Component {
public:
    void SetData(int rewardId, int count = 1, bool isDestroyFly = true, std::function<void()> done = {});
    void Fly();

private:
    void Destroyed() override;

    int reward = -1, rewardCount = 1;
    bool flyOnDestroy = false;
    std::function<void()> callback;
};
