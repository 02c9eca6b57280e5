// Lets rewards fly over the screen, above all windows. Places are in the world, `seconds` those of one of them. It changes no
// balance: what flies is the player's already.
//
// `done` always comes, once: when the last one should have landed, or in the next frame when nothing could fly. The window that
// asked may have closed by then, so it says OwnedBy(*this, ...) or holds a Ref.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Manager.h"

class EffectManager : public Manager<EffectManager> {
public:
    // Of large amounts up to 20 fly. Coins: 0 = those of the world that the player is in.
    void FlyCoins(Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done = {}, int rewardId = 0);
    void FlyDiamonds(Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done = {});
    void FlyBill(Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done = {});
    // As many as there are, 20 at most. False when there is no such reward.
    bool FlyOther(int rewardId, Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done = {});
    // To its place in the bar that the player sees: that of the window in front, or the lobby's. Where there is none, one comes for it.
    void FlyReward(int rewardId, int count, Vec2 from, float seconds, std::function<void()> done = {});
    void FlyBattlePassCoins(Vec2 from, float seconds, int count, Node* to, std::function<void()> done = {});
    void FlyActivation(int count, Vec2 from, Vec2 to, float seconds, std::function<void()> done = {});   // points of the daily tasks

    void FlySprite(const std::string& sprite, Vec2 from, Vec2 to, float seconds, std::function<void()> done = {}, float scale = 1,
                   float delay = 0);
    void FlySpriteWithParticle(const std::string& sprite, Vec2 from, Vec2 to, float seconds, std::function<void()> done = {},
                               float scale = 1, float endScale = 0.7f, float delay = 0);

    // Bursts: they spread around `from` and gather in `to`. They belong to `root`.
    void FlyCoin(Node& root, Vec2 from, Vec2 to);
    void FlyReputation(Node& root, Vec2 from, Vec2 to, int count);

    // A place on the curve that leads from `from` to `to` and is drawn towards `bend`.
    static Vec2 Bezier(float part, Vec2 from, Vec2 bend, Vec2 to);
    static Vec2 AnyBend(Vec2 from, Vec2 to, float side = 0.4f);   // leans to one side, a little different each time

private:
    struct EndCallback {
        float Delay;
        std::function<void()> Action;
    };
    void Step() override;
    void Later(float seconds, std::function<void()> action);
    void FlyMany(const std::string& sprite, Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done, float scale = 1);

    std::vector<EndCallback> Callbacks;
};
