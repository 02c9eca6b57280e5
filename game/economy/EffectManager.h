// Lets rewards fly over the screen, above all windows. Places are in the world, `seconds` those of one of them.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/Manager.h"

class EffectManager : public Manager<EffectManager> {
public:
    // 0 = the world's coins.
    void FlyCoins(Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done = {}, int rewardId = 0);
    void FlyDiamonds(Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done = {});
    void FlyBill(Vec2 from, Vec2 to, float seconds, int count, std::function<void()> done = {});
    // To its place in the bar.
    void FlyReward(int rewardId, int count, Vec2 from, float seconds, std::function<void()> done = {});
    void FlySprite(const std::string& sprite, Vec2 from, Vec2 to, float seconds, std::function<void()> done = {}, float scale = 1,
                   float delay = 0);
    void FlyObject(Node& node, Vec2 from, Vec2 to, float seconds, std::function<void()> done = {});
    void FlyBattlePassCoins(Vec2 from, float seconds, int count, Node* to, std::function<void()> done = {});
    void FlyReputation(Node& root, Vec2 from, Vec2 to, int count);
    void PlayParticle(const std::string& path, Vec2 at, float seconds);
};
