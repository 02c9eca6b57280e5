#include "game/meta/bonus/ReturnBonusModel.h"

#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/FindRow.h"
#include "game/core/GameDay.h"
#include "game/economy/GiftController.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/meta/RewardLists.h"
#include "game/net/APIManager.h"
#include "game/net/PlayerPropertiesManager.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"
#include "proto/personas/personas_common.pb.h"

CHECK_STEP(CheckReturnBonus) {
    ReturnBonusModel::Instance().CheckReturnBonus();   // the server may have answered since the game loaded
    return ReturnBonusModel::Instance().TryPopReturnBonus();
}

const ReturnBonusConfig* ReturnBonusModel::GetConfig(int id) {
    return FindRow(GameConfigManager::Instance().ReturnBonusConfigs, id, &ReturnBonusConfig::Id);
}

const ReturnBonusConfig* ReturnBonusModel::BonusFor(int64_t away) {
    const ReturnBonusConfig* due = nullptr;
    for (const ReturnBonusConfig& row : GameConfigManager::Instance().ReturnBonusConfigs)
        if (row.MinDays * GameDay::day <= away && (!due || row.MinDays > due->MinDays)) due = &row;
    return due;
}

// The time away counts from the last visit or the last such bonus, whichever was later.
void ReturnBonusModel::CheckReturnBonus() {
    const PlayerPropertiesManager& properties = PlayerPropertiesManager::Instance();
    if (!properties.IsInitialized() || !APIManager::Instance().KnowsServerTime()) return;   // otherwise the date is of an earlier visit
    StorageCook& save = PlayerSave();
    if (!GetConfig(save.UnClaimedReturnBonusId)) save.UnClaimedReturnBonusId = 0;
    int64_t login = static_cast<int64_t>(properties.PlayerProperties().last_login_date()), now = GameDay::Now();
    if (login <= 0) return;
    auto& paid = save.LastClaimReturnBonusTime;
    if (static_cast<int64_t>(paid.Get()) > now) paid = static_cast<uint64_t>(now);   // stored while the clock was ahead
    const ReturnBonusConfig* due = BonusFor(now - std::max(login, static_cast<int64_t>(paid.Get())));
    if (due && due->Id > save.UnClaimedReturnBonusId) save.UnClaimedReturnBonusId = due->Id;
}

bool ReturnBonusModel::TryPopReturnBonus() {
    StorageCook& save = PlayerSave();
    const ReturnBonusConfig* due = GetConfig(save.UnClaimedReturnBonusId);
    std::optional<RewardList> rewards = due ? ReadRewards(due->RewardType, due->RewardCount, ',') : std::nullopt;
    if (!rewards) return false;
    save.LastClaimReturnBonusTime = static_cast<uint64_t>(GameDay::Now());
    save.UnClaimedReturnBonusId = 0;
    GiveRewards(*rewards, {ItemChangeReason::ReturnBonus, std::to_string(due->Id)});
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventReturnBonusClaim);
    GiftController::Open("Common/WelcomeBack", *rewards, Text("UI_welcomeback_title"), Text("&key.UI_welcomeback_msg2", due->MinDays));
    ZIRA::Instance().SendGameEvent(GameEventType::GameEventReturnBonusPop);
    return true;
}
