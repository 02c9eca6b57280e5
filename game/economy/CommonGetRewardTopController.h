// Lays a currency bar over a window and lets rewards fly into it. EffectManager::FlyReward does that by itself where no bar can be
// seen; a window that wants to know when the player has seen everything says so here.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"
#include "game/economy/RewardUtils.h"

class TopUIController;

struct RewardFlight {
    int ID = 0, AddCount = 0;                               // the reward, which the player has already
    Vec2 SrcPos;                                            // in the world
    bool Heard = false;                                     // gems and notes ring once more when all have landed
};

class CommonGetRewardTopController : public Component {
public:
    // `done` comes once, when the bar has gone or `root` was hidden or closed. A second call meanwhile is a second tap: it does
    // nothing.
    static void Open(const std::vector<RewardFlight>& flights, Node& root, std::function<void()> done = {});
    // Above all windows, together with those that fly there already.
    static void Join(const std::vector<RewardFlight>& flights, std::function<void()> done);
    static bool ShowsMoneyAboveAll();                       // a window that has its own in that corner hides it meanwhile

private:
    static CommonGetRewardTopController* Lay(Node& root);   // null when there is nothing to lay it on
    void Step() override;
    void OnDisabled() override;
    void Cover(Node* other);                                // a window's own bar, which it stands over; null: none
    Routine Play();
    void Add(const RewardFlight& flight);
    void Count(float seconds);                              // to what the player has, without what is still to land
    void Fly(const RewardFlight& flight);
    void End();

    Ref<TopUIController> bar;
    Ref<Node> covered;
    bool money = false;                                     // boosts and the like fly to a bar without numbers
    std::vector<RewardFlight> coming;                       // not in the air yet
    RewardList missing, shown;                              // what has not landed, and the numbers on the bar
    std::vector<std::function<void()>> mActions;
};
