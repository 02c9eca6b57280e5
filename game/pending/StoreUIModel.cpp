#include "game/shop/store/StoreUIModel.h"

void StoreUIModel::OpenStore(UIWindowType, StoreType, const BIIAPExtra&, StorePosition, int, BoostTypeEnum) {}

void StoreUIModel::Purchase(int, const BIIAPExtra&) {}

std::string StoreUIModel::GetPrice(int) const { return {}; }

void StoreUIModel::TryGetNewStoreTest() {}

int StoreUIModel::GetClientType() const { return 6; }

std::string StoreUIModel::GetPlayerPurchaseTypeName() const { return {}; }
