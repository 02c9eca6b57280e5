#include "game/level/offers/BoostRecommendModel.h"

#include "engine/motion/Tween.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/offers/BoostRecommendNoticeController.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/save/StorageCook.h"
#include "game/shop/store/StoreUIModel.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/world/CareerUtils.h"

bool BoostRecommendModel::IsCounted(const LevelCollection& level) { return ActivityUtils::LevelsOf(level).TakesFreeBoosts(); }

int BoostRecommendModel::GetContinuousFailureNum() const { return PlayerSave().ContinuousFailureNum; }
void BoostRecommendModel::AddContinuousFailureNum() { ++PlayerSave().ContinuousFailureNum; }
void BoostRecommendModel::RecoverContinuousFailureNum() { PlayerSave().ContinuousFailureNum = 0; }

static BoostTypeEnum HelpfulBoost(const LevelCollection& lost) {
    if (lost.LevelResult->TriggeredFailedType == GameFailedTypeEnum::E_Burnt) return BoostTypeEnum::E_SuperCook;
    switch (static_cast<GamePassTypeEnum>(lost.CopyConfig->LevelPassType)) {
        case GamePassTypeEnum::E_ComboCoin:
        case GamePassTypeEnum::E_Coin: return BoostTypeEnum::E_DoubleProfit;
        case GamePassTypeEnum::E_Happy:
        case GamePassTypeEnum::E_Dish: return BoostTypeEnum::E_InstantCook;
        default: return BoostTypeEnum::E_None;
    }
}

const BoostConfig* BoostRecommendModel::Recommend(const LevelCollection& lost) const {
    const StoreUIModel& store = StoreUIModel::Instance();
    const EnergyModel& energy = EnergyModel::Instance();
    if (!CommonUtils::IsOpenFrom(GameConfigManager::Instance().GlobalConfig.FailBoostRecommendationUnlockLevel)) return nullptr;
    if (GetContinuousFailureNum() < 3 || !lost.IsOrdinary()) return nullptr;
    if (energy.IsEnergyUnlimited() || energy.EnergyNumber() < 1 || energy.EnergyNumber() > 2)
        return nullptr;   // only players who are about to run out of energy need advice
    const BoostConfig* boost = store.GetBoostConfigByBoostId(HelpfulBoost(lost));
    if (!boost || !store.IsBoostUnlocked(boost->BoostId)) return nullptr;
    return store.BoostCount(boost->BoostId) > 0 || DiamondModel::Instance().DiamondNumber() >= store.PriceOf(*boost) ? boost : nullptr;
}

void BoostRecommendModel::OpenBoostRecommendNotice(const BoostConfig& boost) {
    auto open = [this, &boost] {
        if (BoostRecommendNoticeController::Open(boost)) RecoverContinuousFailureNum();
    };
    WaitingManager::Instance().OpenWindow(1, 1);     // blocks taps until the notice is open
    Tween::After(1, open).On(*this);
}
