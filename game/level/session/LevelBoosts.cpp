#include "game/level/session/LevelBoosts.h"

#include "engine/sound/Sound.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapTables.h"
#include "game/core/FindRow.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/guide/GameSoftGuideManager.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/kitchen/GameHelper.h"
#include "game/level/roles/MasterComponent.h"
#include "game/level/session/GameBIManager.h"
#include "game/level/session/GameCommonConst.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/GameStaticMemberManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/GameUIController.h"
#include "game/services/ItemChange.h"
#include "game/shop/store/StoreUIModel.h"

using namespace GameCommonConst;

LevelBoosts::LevelBoosts(LevelCollection& level) : level(level) {
    auto on = [this](auto handler) { subscriptions.push_back(GameEventDispatcher::Listen(std::move(handler))); };
    on([this](const UseBoostEvent& event) { OnUseBoost(event.Boost); });
    on([this](const UseVideoBoostEvent& event) { OnUseVideoBoost(event.Boost); });
    on([this](const GameBuyChanceReviveEvent&) { OnNormalRevive(); });
    on([this](const GameBuyTimeCustomerReviveEvent&) { OnTimeAddCustomerRevive(GuestsPerChance(), SecondsPerChance(C_AddGameTimeOnce)); });
    on([this](const GameVideoTimeCustomerReviveEvent&) { OnTimeAddCustomerRevive(C_AddCustomerCountOnceVideo, C_AddGameTimeOnceVideo); });
}

// Events make both larger.
int LevelBoosts::GuestsPerChance() { return C_AddCustomerCountOnce + ActivityUtils::MoreGuests(); }
int LevelBoosts::SecondsPerChance(int seconds) { return seconds + ActivityUtils::MoreSeconds(); }

bool LevelBoosts::Take(BoostTypeEnum boost) const {
    return StoreUIModel::Instance().UseBoost(boost, 1, {ItemChangeReason::PlayLevel, std::to_string(level.Number())});
}

int LevelBoosts::Duration(BoostTypeEnum boost) const {
    const BoostConfig* row = FindRow(*level.BoostConfigs, boost, &BoostConfig::BoostId);
    return row ? row->Duration : 0;
}

void LevelBoosts::GiveBackTime(float seconds) const {
    float& elapsed = level.SceneFsmGame->SceneTotalElapseTime;
    elapsed = std::max(elapsed - seconds, 0.0f);
}

void LevelBoosts::OnUseBoost(BoostTypeEnum boost) {
    LevelInfo& counts = GameBIManager::Instance().LevelInfo;
    GameUIController* hud = level.GameUICtr.Get();
    // These are only used up if a guest needs them.
    if (boost == BoostTypeEnum::E_SmallFood) {
        if (GameHelper::GetBoostCount(boost) > 0 && level.CustomerMgr->TryUseSmallFood()) Take(boost);
        if (hud) hud->RefreshFoodBoostUI();
        return;
    }
    if (boost == BoostTypeEnum::E_Candy) {
        if (GameHelper::GetBoostCount(boost) < 1 || !level.CustomerMgr->UseBigFood()) return;
        Sound::Instance().PlayEffect("sfx_boost_CandyAnimation");
        Take(boost);
        if (hud) hud->UseHappyCandy();
        ++counts.boostCandyUsed;
        return;
    }
    // Boosts that are chosen before the level aren't handled here.
    if (boost < BoostTypeEnum::E_AddCustomer || boost == BoostTypeEnum::E_AddComboTime || !Take(boost)) return;

    switch (boost) {
        case BoostTypeEnum::E_AddCustomer:
            level.CustomerMgr->AddMoreCustomer(GuestsPerChance(), true);
            ++counts.boostMoreCustomer;
            return level.SceneFsmGame->OnRevive();
        case BoostTypeEnum::E_AddTime:
            GiveBackTime(static_cast<float>(SecondsPerChance(Duration(boost))));
            ++counts.boostMoreTime;
            return level.SceneFsmGame->OnRevive();
        case BoostTypeEnum::E_Resurgence: {
            GameFailedTypeEnum failure = level.LevelResult->TriggeredFailedType;
            if (failure == GameFailedTypeEnum::E_Leave || failure == GameFailedTypeEnum::E_Angry) level.CustomerMgr->ResetPatienceByBoost();
            if (failure == GameFailedTypeEnum::E_Burnt) level.DeskCtr->ResetBurntCookComponentByBoost();
            level.LevelResult->OnUseBoost(boost);
            ++counts.boostRespawn;
            return level.SceneFsmGame->OnRevive();
        }
        case BoostTypeEnum::E_MysticalFood: ++counts.boostMysticalfoodUsed; return;
        case BoostTypeEnum::E_Skates:
            if (hud) hud->UseSkates();
            ++counts.boostPotionUsed;
            return;
        case BoostTypeEnum::E_GetMoreChance: ++counts.boostRespawn; return;
        case BoostTypeEnum::E_GetMoreCustomerAndTime: ++counts.boostMoreCustomer; return;
        default: return;
    }
}

// A video brings a third of what the boost brings.
void LevelBoosts::OnUseVideoBoost(BoostTypeEnum boost) {
    LevelInfo& counts = GameBIManager::Instance().LevelInfo;
    if (boost == BoostTypeEnum::E_AddTime) {
        GiveBackTime(static_cast<float>(SecondsPerChance(Duration(boost)) / 3));
        ++counts.boostMoreTimeAd;
    } else if (boost == BoostTypeEnum::E_AddCustomer) {
        level.CustomerMgr->AddMoreCustomer(GuestsPerChance() / 3, true);
        ++counts.boostMoreCustomerAd;
    } else {
        return;
    }
    level.SceneFsmGame->OnRevive();
}

void LevelBoosts::Revive() const {
    level.LevelResult->TriggeredFailedType = GameFailedTypeEnum::E_None;
    level.CustomerMgr->OnRevive();
    level.DeskCtr->OnRevive();
    if (MasterComponent* chef = MasterComponent::Instance()) chef->OnRevive();
    GameSoftGuideManager::Instance().OnGameStart(level);
}

void LevelBoosts::OnNormalRevive() {
    if (!level.SceneFsmGame->WaitsForRevive()) return;   // a purchase that was completed too late
    ++GameStaticMemberManager::Instance().SecondChanceBoostTime;
    Revive();
    level.SceneFsmGame->OnRevive();
}

void LevelBoosts::OnTimeAddCustomerRevive(int customers, float seconds) {
    if (!level.SceneFsmGame->WaitsForRevive()) return;
    level.LevelResult->TriggeredEndType = GlobalLimitType::None;
    Revive();
    level.CustomerMgr->AddMoreCustomer(customers, true);
    GiveBackTime(seconds);
    level.SceneFsmGame->OnRevive();
}
