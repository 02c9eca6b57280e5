// Lays a currency bar over a window and lets rewards fly into it. EffectManager::FlyReward does this by itself if no bar is visible, or
// the visible one lacks these coins. Call it directly to learn when the player has seen everything.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"
#include "game/economy/Arriving.h"

class TopUIController;

struct RewardFlight {
    int ID = 0, AddCount = 0;                               // the reward and its amount; the player owns it already
    Vec2 SrcPos;                                            // in world coordinates
    Arriving Kept = {};                                     // until it lands; made here if whoever lets it fly has none
};

class CommonGetRewardTopController : public Component {
public:
    // `done` runs once, when the bar has gone, or `root` was hidden or closed; in the next frame if `root` isn't visible. Another call
    // before that is taken for a second tap and does nothing: its `done` never runs.
    // `whole`: where the lobby has its bar, with diamonds, coins and banknotes, whatever flies. Otherwise in the corner, with what flies.
    static void Open(const std::vector<RewardFlight>& flights, Node& root, std::function<void()> done = {}, bool whole = true);
    // Above all windows, together with rewards already flying there.
    static void Join(const std::vector<RewardFlight>& flights, std::function<void()> done, bool whole);
    static bool ShowsCountersOnTop();                       // a window with balances of its own must hide them

private:
    static CommonGetRewardTopController* Create(Node& root, bool whole);   // null if `root` isn't visible
    void LateStep() override;
    void OnDisabled() override;
    Routine Play();
    bool Land();                                            // starts those that wait; true if any have landed
    void Add(RewardFlight flight);
    void Fly(const RewardFlight& flight);
    void End();

    Ref<TopUIController> bar;
    bool isWhole = false;                                   // else it stands in the corner
    bool showsMoney = false, showsEnergy = false;           // money: coins, diamonds or banknotes
    bool isAbroad = false;                                  // shows another world's coins
    bool isOut = false;                                     // leaving, and out of sight already
    std::vector<RewardFlight> waiting;                      // not flying yet
    std::vector<std::pair<double, RewardFlight>> flying;    // with the time at which each lands
    std::vector<std::function<void()>> actions;
};
