#include "game/economy/CoinModel.h"

#include "game/config/WorldConfigManager.h"
#include "game/core/Balance.h"
#include "game/economy/CurrencyEvents.h"
#include "game/save/StorageCook.h"
#include "game/services/ZIRA.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/ClientMgr.h"

static int CurrentWorld() { return ClientMgr::Instance().CurrWorldId(); }

static void Report(int worldId, int change, const ItemChangeReasonArgs& reason) {
    ZIRA::Instance().SendItemChangeEvent(Item::Coin, change, CoinModel::Instance().CoinNumberByWorldId(worldId),
                                         reason.Of(std::to_string(worldId)));
}

int CoinModel::CoinNumber() const { return CoinNumberByWorldId(CurrentWorld()); }

int CoinModel::CoinNumberByWorldId(int worldId) const { return worldId < 1 ? -1 : PlayerSave().CoinsOf(worldId); }

int CoinModel::CoinNumberByCoinId(int rewardId) const {
    return CoinNumberByWorldId(rewardId == 200 ? ClientMgr::Instance().WorldIdMax() : rewardId % 200);
}

bool CoinModel::AddCoin(int amount, const ItemChangeReasonArgs& reason, bool raiseEvent) {
    return AddCoinByWorldId(CurrentWorld(), amount, reason, raiseEvent);
}

bool CoinModel::AddCoinByWorldId(int worldId, int amount, const ItemChangeReasonArgs& reason, bool raiseEvent) {
    if (amount < 1 || !SetCoinByWorldId(worldId, AddClamped(CoinNumberByWorldId(worldId), amount), raiseEvent)) return false;
    Report(worldId, amount, reason);
    return true;
}

bool CoinModel::CostCoin(int amount, const ItemChangeReasonArgs& reason) { return CostCoinByWorldId(CurrentWorld(), amount, reason); }

bool CoinModel::CostCoinByWorldId(int worldId, int amount, const ItemChangeReasonArgs& reason) {
    int balance = CoinNumberByWorldId(worldId);
    if (amount < 1 || balance < amount || !SetCoinByWorldId(worldId, balance - amount)) return false;
    Report(worldId, -amount, reason);
    return true;
}

bool CoinModel::SetCoin(int amount) { return SetCoinByWorldId(CurrentWorld(), amount); }

bool CoinModel::SetCoinByWorldId(int worldId, int amount, bool raiseEvent) {
    if (worldId < 1) return false;
    StorageCookCoin& purse = PlayerSave().Coin.GetOrAdd(StorageCook::CoinKey(worldId));
    int before = std::max(0, purse.GetValue());
    purse.SetValue(amount);
    int now = purse.GetValue();
    EventDispatcher::Raise(CoinChangedEvent{worldId, now, now - before, raiseEvent});
    return true;
}

ECurrencyType CoinModel::GetCurrWorldCoinType(int worldId) const {
    return (worldId == 0 ? CurrentWorld() : worldId) == 2 ? ECurrencyType::WORLD2_COIN : ECurrencyType::WORLD1_COIN;
}

static std::string Picture(int worldId, std::string WorldConfig::*column) {
    const WorldConfig* world = WorldConfigManager::Instance().GetWorldConfig(worldId == 0 ? CurrentWorld() : worldId);
    return world ? "UICommon:" + world->*column : "";
}

std::string CoinModel::GetCoinSprite(int worldId) const { return Picture(worldId, &WorldConfig::LevelTopCoinImage); }

std::string CoinModel::GetComboCoinSprite(int worldId) const { return Picture(worldId, &WorldConfig::ComboCoinIconImage); }

std::string CoinModel::GetExchangeCoinSprite() const { return Picture(0, &WorldConfig::ExchangeCoinIconImage); }
