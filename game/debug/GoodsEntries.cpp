// What the player owns.
#include "game/config/GameConfigManager.h"
#include "game/debug/DebugMenu.h"
#include "game/economy/BillModel.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/economy/RewardUtils.h"
#include "game/economy/SmileModel.h"
#include "game/save/StorageCook.h"
#include "game/services/ItemChange.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/LevelUtils.h"

using DebugMenu::Close, DebugMenu::Tell;

static void Reward(int count, int id) {
    if (!GameConfigManager::Instance().GetReward(id) || count < 1) return Tell("There is no such reward");
    CommonUtils::AddReward(id, count, {ItemChangeReason::Debug});
}

// Sets the number directly, without reporting a purchase.
static void Boost(int count, int id) {
    if (!GameConfigManager::Instance().GetReward(id) || count < 0) return Tell("There is no such boost");
    PlayerSave().BoostsData.Set(std::to_string(id), count);
}

static const DebugArea goods("Goods", {
    {"Gems", "how many", [](int count) {
         DiamondModel::Instance().ChangeDiamond(std::max(count, 0) - DiamondModel::Instance().DiamondNumber());
         Close();
     }},
    {"Banknotes", "how many", [](int count) {
         BillModel::Instance().ChangeBill(std::max(count, 0) - BillModel::Instance().BillNumber());
         Close();
     }},
    {"Coins here", "how many", [](int count) { CoinModel::Instance().SetCoin(std::max(count, 0)); Close(); }},
    {"Coins of a world", "how many, world", [](int count, int world) {
         if (CoinModel::Instance().CoinNumberByWorldId(world) < 0) return Tell("There is no such world");
         CoinModel::Instance().SetCoinByWorldId(world, std::max(count, 0));
         Close();
     }},
    {"Energy", "how much", [](int count) { EnergyModel::Instance().SetEnergy(count); Close(); }},
    {"Endless energy", "seconds", [](int seconds) {
         EnergyModel::Instance().SetEnergyUnlimitedTimeDirectly(std::max(seconds, 0) * int64_t{1000});
         Close();
     }},
    {"Keys", "how many", [](int count) { PlayerSave().FragmentCount = PlayerSave().TotalFragmentCount = std::max(count, 0); Tell("OK"); }},
    {"Smiles here", "how many", [](int count) { SmileModel::Instance().SetSmileNumber(std::max(count, 0)); Close(); }},
    {"Any reward", "how many, reward", Reward},
    {"Boosts", "how many, boost", Boost},
    {"Recalculate the keys", [] { CommonUtils::RecalculateFragmentCount(); }},
});
