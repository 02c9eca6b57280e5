// Lets rewards fly over the screen, above all windows. Positions are in the world, `seconds` is the time of one icon. No balance
// changes: the player owns the rewards already.
//
// `done` always runs, once: when the last icon should have landed, or in the next frame if nothing could fly. The calling window may
// have closed by then, so wrap `done` in OwnedBy(*this, ...) or use a Ref.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Manager.h"

class TreatPlace : public Component {};   // on the node that has the treats: the cake's button, or their counter in a level

class EffectManager : public Manager<EffectManager> {
public:
    // More icons for larger amounts, up to 20. `rewardId` 0: the current world's coins.
    void FlyCoins(Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done = {}, int rewardId = 0);
    void FlyDiamonds(Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done = {});
    void FlyBill(Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done = {});
    // `count` icons fly, 20 at most.
    void FlyOther(int rewardId, Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done = {});
    // Flies to the reward's place in the visible currency bar: the front window's or the lobby's. If there is none, or these are another
    // world's coins, a bar appears for it, and `done` runs when that has gone. Treats fly to the cake's button, if that is visible.
    void FlyReward(int rewardId, int count, Vec2 from, float seconds, std::function<void()> done = {});
    void FlyBattlePassCoins(Vec2 from, float seconds, int count, Node* to, std::function<void()> done = {});
    // Points of the daily tasks, within their window: they leave with it, and another window covers them.
    void FlyActivation(int count, Vec2 from, Vec2 to, float seconds, Node& window, std::function<void()> done = {});

    // One picture. `delay` are seconds before it starts; `done` does not wait for them. With a `window` it flies only there.
    void FlySprite(const std::string& sprite, Vec2 from, Vec2 to, float seconds, std::function<void()> done = {}, float scale = 1,
                   float delay = 0, Node* window = nullptr);
    void FlySpriteWithParticle(const std::string& sprite, Vec2 from, Vec2 to, float seconds, std::function<void()> done = {},
                               float scale = 1, float endScale = 0.7f, float delay = 0, Node* window = nullptr);

    float SecondsInFlight() const;                  // until all rewards and pictures that fly now have landed

    // Bursts of icons below `root`: they spread around `from` and gather at `to`.
    void FlyCoin(Node& root, Vec2 from, Vec2 to);
    void FlyReputation(Node& root, Vec2 from, Vec2 to, int count);

    // A place on the curve that leads from `from` to `to` and is drawn towards `bend`.
    static Vec2 Bezier(float part, Vec2 from, Vec2 bend, Vec2 to);
    static Vec2 RandomBend(Vec2 from, Vec2 to, float side = 0.4f);   // a random `bend`, to one side of the way

private:
    struct EndCallback {
        float Delay;
        std::function<void()> Action;
    };
    void Step() override;
    void Later(float seconds, std::function<void()> action);
    void FlyMany(const std::string& sprite, Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done, float scale = 1,
                 Node* window = nullptr);

    std::vector<EndCallback> callbacks;
};
