#include "game/spare/CommonRewardItemFlyController.h"

#include "engine/core/Scene.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RewardUtils.h"

void CommonRewardItemFlyController::SetData(int rewardId, int count, bool isDestroyFly, std::function<void()> done) {
    reward = rewardId;
    rewardCount = count;
    flyOnDestroy = isDestroyFly;
    callback = std::move(done);
}

void CommonRewardItemFlyController::Fly() {
    EffectManager::Instance().FlyReward(reward, rewardCount, Owner().World(), 1, std::exchange(callback, {}));
}

void CommonRewardItemFlyController::Destroyed() {
    if (flyOnDestroy && !Scene::Instance().Ending() && !CommonUtils::GetRewardImage(reward).empty()) Fly();
}
