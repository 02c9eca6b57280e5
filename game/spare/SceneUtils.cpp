#include "game/spare/SceneUtils.h"

#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/core/Ratio.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/lobby/worldmap/WorldPartController.h"
#include "game/lobby/worldmap/WorldScrollMapController.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/NewUpgradeShopModel.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/ZIRA.h"
#include "game/social/ShareModel.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelModel.h"
#include "game/world/RestaurantModel.h"
#include "game/world/RoundModel.h"
#include "game/world/WorldModel.h"

float SceneUtils::AdjustEntrance(DeskController& desk) {
    if (desk.Entrances.size() < 2) return 1;
    Node &left = *desk.Entrances[0], &right = *desk.Entrances[1];
    float width = desk.Owner().Size().x, own = left.Size().x;
    float ratio = Ratio(width, std::abs(left.Local().x) + std::abs(right.Local().x) - own);
    left.SetLocal({(width + own) / -2, left.Local().y});
    right.SetLocal({(width + own) / 2, right.Local().y});
    return ratio;
}

bool SceneUtils::CheckIfCanUseBoostWhenFailed(const LevelCollection& level) {
    const LevelResult& result = *level.LevelResult;
    if (result.TriggeredFailedType != GameFailedTypeEnum::E_None)
        return level.CopyConfig->LevelFailType > 0 && GameHelper::CheckIsBoostUnlock(BoostTypeEnum::E_Resurgence);
    bool late = result.TriggeredEndType == GlobalLimitType::TimeOut;
    return GameHelper::CheckIsBoostUnlock(late ? BoostTypeEnum::E_AddTime : BoostTypeEnum::E_AddCustomer);
}

bool SceneUtils::IsMax(int upgradeId, int mapId) {
    const NewUpgradeShopItemModel* item = NewUpgradeManager::Instance().GetModel(mapId).Find(upgradeId);
    return item && item->Level >= item->MaxLevel;
}

int SceneUtils::GetNextLevelByLevelId(const WorldModel& world, int levelId, int& roundId) {
    roundId = -1;
    const LevelModel* next = world.GetLevelModel(levelId) ? world.GetLevelModel(levelId + 1) : nullptr;
    if (!next) return -1;
    if (const RoundModel* round = world.GetRoundModelByLevelIdx(levelId)) roundId = round->StaticData->Id;
    return next->Idx();
}

void SceneUtils::StartGuideFoodTag(Node& shop) {
    WorldGuideManager::Instance().TryShowGuide({.step = GuideStepEnum::E_NewUpgradeLevel8, .target = shop, .callback = [] {},
                                                .tutorialId = 12004, .fullClick = true, .showMask = false, .showArrow = false});
}

void SceneUtils::OnBtnUpgradeShop(const WorldPartController& part) {
    const RestaurantModel* restaurant = part.TheRestaurantModel.get();
    if (!restaurant || restaurant->RestauState == RestaurantState::Locked) return;
    if (restaurant->RestauResState != RestaurantResourceState::Downloaded) return;
    SceneFsm::Instance().ChangeScene(EnterUpgradeShopParm{.MapId = part.MapId});
}

void SceneUtils::OnBtnShare(int mapId) {
    ShareModel::Instance().ShareRestaurant(mapId);
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventUnlockMapShare, std::to_string(mapId));
}

Routine SceneUtils::ScrollToEndAndBack(WorldScrollMapController& map, float seconds) {
    for (float end : {1.0f, 0.0f}) {
        map.GlideTo(end, seconds);
        co_await Seconds(seconds);
    }
}
