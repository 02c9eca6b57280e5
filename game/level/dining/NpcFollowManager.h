// Lets the view of the restaurant go along with somebody in a story.
#pragma once

#include "engine/core/Manager.h"

class NpcFollowManager : public Manager<NpcFollowManager> {
public:
    void StartFollow(Node& who);                     // nothing while another one is followed
    void StopFollow() { IsRunning = false; }

private:
    void LateStep() override;

    Ref<Node> Target;
    bool IsRunning = false;
};
