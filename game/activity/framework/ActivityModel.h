// The activities that the server announces.
#pragma once

#include "engine/core/Manager.h"

class ActivityModel : public Manager<ActivityModel> {
public:
    void RequestActivityInfosFromServer();
    void TryPullActivityRes();           // downloads what they lack
    void CheckActivityResState();        // looks again at what is there
};

// An activity has begun, changed or ended.
struct ActivityUpdateEvent {};
