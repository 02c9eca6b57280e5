// Makes the restaurant's view follow a figure in a story.
#pragma once

#include "engine/core/Manager.h"

class NpcFollowManager : public Manager<NpcFollowManager> {
public:
    void StartFollow(Node& who);                     // ignored while another figure is followed
    void StopFollow() { target = {}; }

private:
    void LateStep() override;

    Ref<Node> target;
};
