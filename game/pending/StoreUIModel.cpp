#include "game/shop/store/StoreUIModel.h"

#include "game/save/StorageCook.h"
#include "game/save/StorageManager.h"

int StoreUIModel::BoostCount(BoostTypeEnum boost) const {
    return StorageManager::Instance().GetStorage<StorageCook>().BoostsData.Get(std::to_string(static_cast<int>(boost)));
}

bool StoreUIModel::AddBoost(BoostTypeEnum, int, const ItemChangeReasonArgs&, bool) { return false; }

bool StoreUIModel::UseBoost(BoostTypeEnum, int, const ItemChangeReasonArgs&, bool) { return false; }

bool StoreUIModel::IsBoostUnlocked(BoostTypeEnum) const { return false; }

const BoostConfig* StoreUIModel::GetBostConfigByBoostId(BoostTypeEnum) const { return nullptr; }

const BoostConfig* StoreUIModel::GetBoostConfigByIndex(int) const { return nullptr; }

void StoreUIModel::AddBoostBuyCount(BoostTypeEnum, int) {}

void StoreUIModel::AddBoostsFromIpaData(BoostTypeEnum, int) {}

int StoreUIModel::GetBoostsFromIpaData(BoostTypeEnum) const { return 0; }

void StoreUIModel::OpenStore(UIWindowType, StoreType, const BIIAPExtra&, StorePosition, int, BoostTypeEnum) {}

void StoreUIModel::Purchase(int, const BIIAPExtra&) {}

std::string StoreUIModel::GetPrice(int) const { return {}; }

void StoreUIModel::TryGetNewStoreTest() {}

int StoreUIModel::GetClientType() const { return 6; }

std::string StoreUIModel::GetPlayerPurchaseTypeName() const { return {}; }
