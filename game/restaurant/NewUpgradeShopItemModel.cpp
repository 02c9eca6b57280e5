#include "game/restaurant/NewUpgradeShopItemModel.h"

#include "game/config/MapTables.h"
#include "game/core/TimeUtils.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/restaurant/NewUpgradeManager.h"
#include "game/restaurant/UpgradeEvents.h"
#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"
#include "game/services/ItemChange.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

NewUpgradeShopItemModel::NewUpgradeShopItemModel(std::vector<const UpgradeConfig*> steps, int mapId)
    : ID(steps.front()->Id), Mapid(mapId), MaxLevel(static_cast<int>(steps.size()) - 1), levelConfigs(std::move(steps)) {
    Read();
}

StorageCookUpgradeData* NewUpgradeShopItemModel::Saved() const { return PlayerSave().UpgradeData.MapUpgradeData.Find(std::to_string(Mapid)); }
StorageCookUpgradeData& NewUpgradeShopItemModel::Save() const { return ClientMgr::Instance().GetStorageCookUpgradeData(Mapid); }

void NewUpgradeShopItemModel::Read() {
    const StorageCookUpgradeData* saved = Saved();
    std::string key = std::to_string(ID);
    Level = saved ? std::clamp(saved->UpgradeLevels.Get(key, -1), -1, MaxLevel) : -1;
    Sending = saved && Level < MaxLevel && saved->UpgradingId.Contains(key);
    auto step = [this](int level) { return levelConfigs[static_cast<size_t>(std::clamp(level, 0, MaxLevel))]; };
    StaticData0 = step(0);
    StaticData = step(Level);
    StaticDataNext = step(Level + 1);
    StaticDataMax = step(MaxLevel);

    // What counts is the player's progress in this restaurant, wherever they are now.
    int next = ClientMgr::Instance().GetCurrLevelIdByMapId(Mapid), first = CommonUtils::GetLevelId(Mapid, 1);
    UnlockLevelId = CommonUtils::GetUnlockLevelId(*StaticData, Mapid);
    bool locked = next < UnlockLevelId && UnlockLevelId != first;
    ItemState = locked ? UpgradeShopItemState::Locked : Level < 0 ? UpgradeShopItemState::WillUnlock : UpgradeShopItemState::Unlock;
    CanUp = int64_t{UnlockLevelId} + StaticDataNext->UnlockDelay <= next;
}

const UpgradeConfig* NewUpgradeShopItemModel::StepAt(int level) const {
    return level >= 0 && level <= MaxLevel ? levelConfigs[static_cast<size_t>(level)] : nullptr;
}

void NewUpgradeShopItemModel::Refresh() {
    Read();
    if (ItemState == UpgradeShopItemState::WillUnlock && StaticDataNext->Cash == 0 && StaticDataNext->Diamond == 0) RaiseLevel(Origin::Free);
    if (Sending) Save().UpgradingId.Set(std::to_string(ID), OrderedAt());   // if the clock was set back, the order counts from now on
    if (Sending && LeftTime() == 0) RaiseLevel(Origin::Bought);
    int gift = Level < MaxLevel && !Sending ? StaticDataNext->GiftLevelId : 0;
    if (gift > 0 && ClientMgr::Instance().GetCurrLevelIdByMapId(Mapid) >= gift) RaiseLevel(Origin::Free);
}

// ---- Buying

bool NewUpgradeShopItemModel::IsForSale() const {
    return !Sending && Level < MaxLevel && StaticDataNext->Level == Level + 1 && CanUp && ItemState != UpgradeShopItemState::Locked;
}

bool NewUpgradeShopItemModel::Buy() {
    Refresh();
    int coins = StaticDataNext->Cash, diamonds = StaticDataNext->Diamond;
    if (!IsForSale() || CoinModel::Instance().CoinNumber() < coins || DiamondModel::Instance().DiamondNumber() < diamonds) return false;
    ItemChangeReasonArgs reason{ItemChangeReason::Upgrade, std::to_string(ID), std::to_string(Mapid)};
    if (coins > 0) CoinModel::Instance().CostCoin(coins, reason);
    if (diamonds > 0) DiamondModel::Instance().CostDiamond(diamonds, reason);
    OnPaid();
    return true;
}

void NewUpgradeShopItemModel::OnPaid() {
    int coins = StaticDataNext->Cash, diamonds = StaticDataNext->Diamond;
    ECurrencyType currency = CoinModel::Instance().GetCurrWorldCoinType();
    if (StaticData->Type == UpgradeType::Food) EventDispatcher::Raise(UpGradeFoodEvent{currency, coins});
    if (StaticData->Type == UpgradeType::Cooker) EventDispatcher::Raise(UpGradeCookerEvent{currency, coins});
    if (StaticDataNext->DeliverTime <= 0) return RaiseLevel(Origin::Bought, coins, diamonds);
    Order();
    EventDispatcher::Raise(RefreshUpgradeShopEvent{ID, true});
    EventDispatcher::Raise(NewUpGradeCookerEvent{Mapid, ID, Level, coins, diamonds, false});
}

void NewUpgradeShopItemModel::Order() {
    Save().UpgradingId.Set(std::to_string(ID), CommonUtils::GetTimeStamp());
    StorageManager::Instance().SaveToLocal();
    Read();
}

void NewUpgradeShopItemModel::RaiseLevel(Origin origin, int coins, int diamonds) {
    int level = std::min(Level + 1, MaxLevel);
    Save().UpgradeLevels.Set(std::to_string(ID), level);
    Save().UpgradingId.Remove(std::to_string(ID));
    if (origin == Origin::Bought) StorageManager::Instance().SaveToLocal();
    Read();
    if (origin == Origin::Bought) NewUpgradeManager::Instance().AddNeedUpAni(*this);
    EventDispatcher::Raise(RefreshUpgradeShopEvent{ID, false});
    EventDispatcher::Raise(NewUpGradeCookerEvent{Mapid, ID, level, coins, diamonds, true});
}

// ---- Delivery

// By this device's clock, so that deliveries also arrive without a server. Never in the future, even if the clock was set back.
int64_t NewUpgradeShopItemModel::OrderedAt() const {
    int64_t now = CommonUtils::GetTimeStamp();
    const StorageCookUpgradeData* saved = Saved();
    return saved ? std::min(saved->UpgradingId.Get(std::to_string(ID), now), now) : now;
}

int64_t NewUpgradeShopItemModel::LeftTime() const {
    return Sending ? std::max<int64_t>(0, OrderedAt() + StaticDataNext->DeliverTime * 1000 - CommonUtils::GetTimeStamp()) : 0;
}

void NewUpgradeShopItemModel::AddTime(int64_t milliseconds) {
    if (!Sending) return;
    Save().UpgradingId.Set(std::to_string(ID), OrderedAt() - milliseconds);
    Refresh();
}

bool NewUpgradeShopItemModel::Finish(int diamonds) {
    Refresh();
    if (!Sending) return false;
    ItemChangeReasonArgs reason{ItemChangeReason::Upgrade, std::to_string(ID), std::to_string(Mapid)};
    if (diamonds > 0 && !DiamondModel::Instance().CostDiamond(diamonds, reason)) return false;
    RaiseLevel(Origin::Bought, 0, diamonds);
    return true;
}
