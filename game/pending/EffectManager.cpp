#include "game/economy/EffectManager.h"

void EffectManager::FlyCoins(Vec2, Vec2, float, int, std::function<void()> done, int) { if (done) done(); }

void EffectManager::FlyDiamonds(Vec2, Vec2, float, int, std::function<void()> done) { if (done) done(); }

void EffectManager::FlyBill(Vec2, Vec2, float, int, std::function<void()> done) { if (done) done(); }

void EffectManager::FlyReward(int, int, Vec2, float, std::function<void()> done) { if (done) done(); }

void EffectManager::FlySprite(const std::string&, Vec2, Vec2, float, std::function<void()> done, float, float) {
    if (done) done();
}

void EffectManager::FlyObject(Node&, Vec2, Vec2, float, std::function<void()> done) { if (done) done(); }

void EffectManager::FlyBattlePassCoins(Vec2, float, int, Node*, std::function<void()> done) { if (done) done(); }

void EffectManager::FlyReputation(Node&, Vec2, Vec2, int) {}

void EffectManager::PlayParticle(const std::string&, Vec2, float) {}
