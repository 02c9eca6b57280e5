#include "game/level/windows/BoostModel.h"

#include "game/config/LevelTables.h"
#include "game/config/MapTables.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/session/LevelGoals.h"
#include "game/shop/store/StoreUIModel.h"

BoostModel::BoostModel(const BoostConfig& config) : StaticData(&config) { Refresh(true); }

void BoostModel::Refresh(bool takesFreeBoosts) {
    const StoreUIModel& store = StoreUIModel::Instance();
    BoostTypeEnum boost = StaticData->BoostId;
    if (!store.IsBoostUnlocked(boost)) return;
    Count = store.BoostCount(boost);
    bool free = takesFreeBoosts && ActivityUtils::IsFree(boost);
    TheBoostState = free ? BoostState::Unlimited : Count >= 1 ? BoostState::Enough : BoostState::NeedBuy;
}

BoostTypeEnum BoostModel::GetRecommendBoost(const CopyConfig& level) {
    auto goal = static_cast<GamePassTypeEnum>(level.LevelPassType);
    if (goal == GamePassTypeEnum::E_ComboCoin) return BoostTypeEnum::E_AddComboTime;
    if (level.LevelFailType == static_cast<int>(GameFailedTypeEnum::E_Burnt)) return BoostTypeEnum::E_SuperCook;
    switch (goal) {
        case GamePassTypeEnum::E_Coin: return BoostTypeEnum::E_DoubleProfit;
        case GamePassTypeEnum::E_Customer: case GamePassTypeEnum::E_Heart: return BoostTypeEnum::E_InstantCook;
        default: return BoostTypeEnum::E_None;
    }
}
