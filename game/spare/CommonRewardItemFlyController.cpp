#include "game/spare/CommonRewardItemFlyController.h"

#include "engine/core/Scene.h"
#include "game/economy/EffectManager.h"
#include "game/economy/RewardUtils.h"

void CommonRewardItemFlyController::SetData(int rewardId, int count, bool isDestroyFly, std::function<void()> done) {
    RewardId = rewardId;
    RewardCount = count;
    IsDestroyFly = isDestroyFly;
    Callback = std::move(done);
}

void CommonRewardItemFlyController::Fly() {
    EffectManager::Instance().FlyReward(RewardId, RewardCount, Owner().World(), 1, std::exchange(Callback, {}));
}

void CommonRewardItemFlyController::Destroyed() {
    if (IsDestroyFly && !Scene::Instance().Ending() && !CommonUtils::GetRewardImage(RewardId).empty()) Fly();
}
