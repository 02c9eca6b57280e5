// Lays the currency bar over a window and lets rewards fly into it.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

class TopUIController;

struct RewardFlight {
    int ID = 0, AddCount = 0;                               // the reward, which the player has already
    Vec2 SrcPos;                                            // in the world
};

class CommonGetRewardTopController : public Component {
public:
    // `done` comes once, when the bar has gone or `root` was hidden or closed. A second call meanwhile is a second tap: it does
    // nothing.
    static void Open(const std::vector<RewardFlight>& flights, Node& root, std::function<void()> done = {});

private:
    void OnDisabled() override;
    Routine Play(std::vector<RewardFlight> flights);
    void Fly(const RewardFlight& flight);

    Ref<TopUIController> bar;
    std::function<void()> mAction;
};
