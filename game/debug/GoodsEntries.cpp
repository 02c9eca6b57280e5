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
#include "game/world/ClientMgr.h"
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

// The difference is earned or paid, so that analytics hears of it.
static void Coins(int count, int world) {
    CoinModel& coins = CoinModel::Instance();
    int balance = coins.CoinNumberByWorldId(world);
    if (balance < 0) return Tell("There is no such world");
    const ItemChangeReasonArgs reason{ItemChangeReason::Debug};
    if (count > balance) coins.AddCoinByWorldId(world, count - balance, reason);
    else if (count >= 0) coins.CostCoinByWorldId(world, balance - count, reason);
    Close();
}

// No balance can be below 0: such a number changes nothing.
static const DebugArea goods("Goods", {
    {"Gems", "how many", [](int count) {
         if (count >= 0) DiamondModel::Instance().ChangeDiamond(count - DiamondModel::Instance().DiamondNumber());
         Close();
     }},
    {"Banknotes", "how many", [](int count) {
         if (count >= 0) BillModel::Instance().ChangeBill(count - BillModel::Instance().BillNumber());
         Close();
     }},
    {"Coins here", "how many", [](int count) { Coins(count, ClientMgr::Instance().CurrWorldId()); }},
    {"Coins of a world", "how many, world", Coins},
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
