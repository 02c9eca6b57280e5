/*
 * Builds an upgrade shop from config rows and the player's save, and carries out purchases.
 * UpgradeShopModel groups the rows into items, and each item reads its level, price and state from
 * the save in Refresh. UpgradeDetailModel works out from one item what the next step changes and
 * how it can be paid; Upgrade then takes the payment, saves the level and tells the shop by event.
 * An item's fields are copies of the save, so the methods that write to it call Refresh
 * afterwards.
 */
#include "game/restaurant/oldupgrades/UpgradeShopModel.h"

#include "engine/core/OrderedMap.h"
#include "game/ads/AdLogicManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "game/core/FindRow.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/restaurant/UpgradeEvents.h"
#include "game/save/StorageMaps.h"
#include "game/services/ItemChange.h"
#include "game/ui/EventDispatcher.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

// ---- One item

UpgradeShopItemModel::UpgradeShopItemModel(std::vector<const UpgradeConfig*> steps, int mapId)
    : ID(steps.front()->Id), Mapid(mapId), MaxLevel(static_cast<int>(steps.size()) - 1), levelConfigs(std::move(steps)) {
    Refresh();
}

void UpgradeShopItemModel::Refresh() {
    const StorageCookUpgradeData& saved = ClientMgr::Instance().GetStorageCookUpgradeData(Mapid);
    std::string key = std::to_string(ID);
    // A saved level outside the table is pulled into range: with MaxLevel 3, a saved 5 reads as 3,
    // so the index below is valid.
    Level = std::clamp(saved.UpgradeLevels.Get(key, 0), 0, MaxLevel);
    StaticData = levelConfigs[static_cast<size_t>(Level)];
    // The price of a step stands in the row it leads to: at level 1 it is the Cash of row 2. At
    // MaxLevel it stays that of the last row.
    CastCoin = levelConfigs[static_cast<size_t>(std::min(Level + 1, MaxLevel))]->Cash;
    UnlockLevelId = CommonUtils::GetUnlockLevelId(*StaticData, Mapid);
    // Locked is tested first, so an item whose level isn't passed stays locked even if it was
    // introduced before.
    ItemState = !CommonUtils::IsPassedLevel(UnlockLevelId)  ? UpgradeShopItemState::Locked
                : saved.NewUpgradeIntroduce.Get(key, false) ? UpgradeShopItemState::Unlock
                                                            : UpgradeShopItemState::WillUnlock;
}

void UpgradeShopItemModel::SaveLevel(int level) {
    ClientMgr::Instance().GetStorageCookUpgradeData(Mapid).UpgradeLevels.Set(std::to_string(ID), std::clamp(level, 0, MaxLevel));
    Refresh();
}

void UpgradeShopItemModel::SaveIntroduced() {
    ClientMgr::Instance().GetStorageCookUpgradeData(Mapid).NewUpgradeIntroduce.Set(std::to_string(ID), true);
    Refresh();
}

// Checks both purses before touching either, so a refusal costs nothing. The amounts are the
// caller's split of the price, such as UseCoin and UseDiamond of the detail model.
bool UpgradeShopItemModel::Upgrade(int coins, int diamonds) {
    CoinModel& purse = CoinModel::Instance();
    if (IsComplete() || purse.CoinNumber() < coins || DiamondModel::Instance().DiamondNumber() < diamonds) return false;
    ItemChangeReasonArgs reason{ItemChangeReason::Upgrade, std::to_string(ID), std::to_string(Mapid)};
    if (coins > 0) purse.CostCoin(coins, reason);
    if (diamonds > 0) DiamondModel::Instance().CostDiamond(diamonds, reason);
    if (StaticData->Type == UpgradeType::Food) EventDispatcher::Raise(UpGradeFoodEvent{purse.GetCurrWorldCoinType(), coins});
    if (StaticData->Type == UpgradeType::Cooker) EventDispatcher::Raise(UpGradeCookerEvent{purse.GetCurrWorldCoinType(), coins});
    // The food and cooker events above go out while the old level is still in place;
    // RefreshUpgradeShopEvent follows the save, because its listeners draw the new level.
    SaveLevel(Level + 1);
    EventDispatcher::Raise(RefreshUpgradeShopEvent{ID, false});
    return true;
}

// ---- The next step

static int At(const std::vector<int>& byLevel, int level) {
    // Levels beyond the table get its last value: {10, 15} at level 3 gives 15. An empty table
    // gives 0.
    return byLevel.empty() ? 0 : byLevel[static_cast<size_t>(std::clamp(level, 0, static_cast<int>(byLevel.size()) - 1))];
}

UpgradeDetailModel::UpgradeDetailModel(UpgradeShopItemModel& item, const MapConfigSet& tables) : TheItemModel(&item) {
    // At MaxLevel both are the same, so the "from" and "to" values agree.
    int now = item.Level, next = std::min(now + 1, item.MaxLevel);
    const UpgradeConfig& row = *item.StaticData;
    // Only the first food of the row is compared, even if the upgrade covers several.
    if (const FoodConfig* food = row.FoodIds.empty() ? nullptr : tables.GetFoodConfigByFoodId(row.FoodIds.front())) {
        UpCoin = true;
        CoinFrom = At(food->Price, now);
        CoinTo = At(food->Price, next);
    }
    for (int area : row.AreaIds) {
        // The first area with a cooker sets the times; UpTime keeps later areas from replacing
        // them.
        if (const CookRegionConfig* cooker = FindRow(tables.CookRegionConfigs, area, &CookRegionConfig::AreaId); cooker && !UpTime) {
            UpTime = true;
            TimeFrom = At(cooker->PhaseTime1, now);
            TimeTo = At(cooker->PhaseTime1, next);
        }
        if (const UnlockRegionConfig* place = tables.GetUnlockRegionConfigByAreaId(area)) {
            UpTrench = true;
            // Adds 1 for each place open at that level. Places of levels 0, 1 and 2 give 1 and 2
            // when going from level 0 to 1.
            TrenchFrom += place->Level <= now;
            TrenchTo += place->Level <= next;
        }
    }

    int coins = CoinModel::Instance().CoinNumber(), missing = item.CastCoin - coins;
    UseCoin = std::min(coins, item.CastCoin);
    // The coins suffice, so no diamonds are needed and the button keeps its default type.
    if (missing <= 0) return;
    const WorldMapConfig* map = WorldConfigManager::Instance().GetWorldMapConfig(item.Mapid);
    // At least 1, as it is divided by below; this also covers a map without a config.
    int rate = std::max(1, map ? map->CoinGemExchangeRate : 1);
    // Rounds up, so a started diamond counts in full. With a price of 500, 320 coins and a rate of
    // 50, 180 are missing, and (180 + 49) / 50 gives 4 diamonds.
    UseDiamond = (missing + rate - 1) / rate;
    if (UseDiamond <= DiamondModel::Instance().DiamondNumber()) return;
    // True if less than ten diamonds' worth is missing: at a rate of 50, up to 499 coins. Only
    // then is an ad considered.
    bool little = missing / 10 < rate;
    ButtonType = little && AdLogicManager::Instance().ShouldShowRV(RewardedVideoPositionEnum::E_UpgradeCook, true) ? UpgradeButtonType::WatchAndFind
                                                                                                                      : UpgradeButtonType::FindCoin;
}

// ---- The whole shop

UpgradeShopModel::UpgradeShopModel(int mapId) : MapId(mapId), Tables(MapConfigManager::Instance().GetMapConfigSet(mapId)) {
    // Without tables the list stays empty, so Find and Recommended return null.
    if (!Tables) return;
    OrderedMap<int, std::vector<const UpgradeConfig*>> items;
    // A row is taken only if its Level equals the number of rows collected for its id, so levels
    // must rise from 0 in table order. Levels 0, 1, 3 keep the first two. This lets an item use
    // its level as the index of its row.
    for (const UpgradeConfig& row : Tables->UpgradeConfigs)
        if (row.Level == static_cast<int>(items[row.Id].size())) items[row.Id].push_back(&row);
    // An id whose rows were all skipped still has an empty entry, and the item's constructor needs
    // a first row. Row 0 is the state before any purchase, so four rows give a MaxLevel of 3.
    for (auto& [id, steps] : items)
        if (!steps.empty()) ShopItemList.push_back(std::make_unique<UpgradeShopItemModel>(std::move(steps), mapId));
    // Stable, so items of equal priority keep their order and with it their numbered places in the
    // shop window.
    std::ranges::stable_sort(ShopItemList, {}, [](auto& item) { return item->StaticData->ShowPriority; });
}

UpgradeShopItemModel* UpgradeShopModel::Find(int id) {
    auto item = std::ranges::find(ShopItemList, id, [](auto& each) { return each->ID; });
    return item == ShopItemList.end() ? nullptr : item->get();
}

// Of the items that can be upgraded, and whose recommended level is unlocked, the one for the earliest level; of several, the one with
// the highest priority.
UpgradeShopItemModel* UpgradeShopModel::Recommended() {
    UpgradeShopItemModel* best = nullptr;
    // The smaller pair wins, hence the minus: at level 5, priorities 3 and 1 give (5, -3) and (5,
    // -1), and the first is better.
    auto rank = [](const UpgradeShopItemModel& item) { return std::pair(item.StaticData->RecommendLevel, -item.StaticData->RecommendPriority); };
    for (auto& item : ShopItemList) {
        bool open = item->ItemState != UpgradeShopItemState::Locked && !item->IsComplete() &&
                    CommonUtils::IsLevelUnlocked(item->StaticData->RecommendLevel);
        // Strictly less, so of equal items the earlier one in the shop stays.
        if (open && (!best || rank(*item) < rank(*best))) best = item.get();
    }
    return best;
}

bool UpgradeShopModel::IsAll3Star(int mapId) {
    // The model is built afresh for each call, so the answer follows the current save. For an
    // empty list all_of is true.
    return std::ranges::all_of(UpgradeShopModel(mapId).ShopItemList, [](auto& item) { return item->IsComplete(); });
}

bool UpgradeShopModel::HasNewItem(int mapId) {
    return std::ranges::any_of(UpgradeShopModel(mapId).ShopItemList, [](auto& item) { return item->ItemState == UpgradeShopItemState::WillUnlock; });
}
