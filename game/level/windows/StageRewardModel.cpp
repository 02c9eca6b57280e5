#include "game/level/windows/StageRewardModel.h"

#include "game/character/role/Role.h"
#include "game/character/role/RoleManager.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

static bool IsOfOwnedSuit(int rewardId) {
    const GameConfigManager& tables = GameConfigManager::Instance();
    const RewardsConfig* pieces = tables.GetReward(rewardId);
    Role* player = RoleManager::Instance().mainRole();
    if (!player || !pieces || pieces->Type != RewardType::Fragment) return false;
    const RewardsConfig* suit = tables.GetReward(CommonUtils::ConvertedReward(*pieces));
    return suit && player->Data().OwnsSuit(suit->DressId);
}

// Replaces pieces of a suit that the player already owns.
static void SwapOwnedSuit(StageRewardConfig& box) {
    std::pair<int&, int&> rewards[] = {{box.Reward1_ID, box.Reward1_Number},
                                       {box.Reward2_ID, box.Reward2_Number},
                                       {box.Reward3_ID, box.Reward3_Number}};
    for (auto& [id, number] : rewards) {
        if (!IsOfOwnedSuit(id)) continue;
        id = box.ChangeReward1_ID;
        number = box.ChangeReward1_Number;
    }
}

RewardList StageRewardModel::RewardsOf(const StageRewardConfig& box) {
    return CommonUtils::RewardsOf({{box.Reward1_ID, box.Reward1_Number}, {box.Reward2_ID, box.Reward2_Number}, {box.Reward3_ID, box.Reward3_Number}});
}

void StageRewardModel::Init1(int mapId, int levelId) {
    mCurcfg = nullptr;
    PreLevel = 0;
    NeedAnimStage = -1;
    auto tables = MapConfigManager::Instance().GetMapConfigSet(mapId);
    mAllCfgs = tables ? tables->StageRewardConfigs : std::vector<StageRewardConfig>();
    for (StageRewardConfig& box : mAllCfgs) SwapOwnedSuit(box);
    bool map99 = mapId == ClientMgr::MAP_99_ID;
    if (map99)
        for (StageRewardConfig& box : mAllCfgs) box.LevelId = CommonUtils::GetConfigMapIdByLevelId(levelId) * 100000 + box.LevelId % 100000;

    auto next = std::ranges::find_if(mAllCfgs, [levelId](const StageRewardConfig& box) { return box.LevelId > levelId; });
    IsFinished = next == mAllCfgs.end();
    if (IsFinished) {
        mCurCfgs.clear();
        if (map99 && !mAllCfgs.empty()) InitMap99(levelId);
        else CurLevel = levelId;
        return;
    }
    if (next->LevelId == levelId + 1) mCurcfg = &*next;
    SelectStretch(next->Target);
    NeedAnimStage = next->Stage;
    PreLevel = 1;
    for (const StageRewardConfig& box : mAllCfgs)
        if (box.Target == next->Target - 1) PreLevel = box.LevelId;
    CurLevel = levelId - PreLevel;
}

// On map 99, the first stretch is still shown once all boxes are open.
void StageRewardModel::InitMap99(int levelId) {
    SelectStretch(1);
    mCurcfg = &mAllCfgs.back();
    PreLevel = 1;
    CurLevel = levelId - 1;
}

void StageRewardModel::SelectStretch(int target) {
    mCurCfgs.clear();
    for (const StageRewardConfig& box : mAllCfgs)
        if (box.Target == target) mCurCfgs.push_back(&box);
}
