#include "game/shop/store/StoreUIModel.h"

#include "game/ui/windows/CommonTextUIController.h"

// Whoever could pay would not be sent here.
void StoreUIModel::OpenStore(UIWindowType, StoreType, const BIIAPExtra&, StorePosition, int, BoostTypeEnum) {
    CommonUtils::ShowCommonWarning("UI_store_too_few_gems");
}

void StoreUIModel::Purchase(int, const BIIAPExtra&) {}

std::string StoreUIModel::GetPrice(int) const { return {}; }

void StoreUIModel::TryGetNewStoreTest() {}

int StoreUIModel::GetClientType() const { return 6; }

std::string StoreUIModel::GetPlayerPurchaseTypeName() const { return {}; }
