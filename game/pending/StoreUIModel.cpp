#include "game/shop/store/StoreUIModel.h"

#include "game/ui/windows/CommonTextUIController.h"

// Whoever could pay would not be sent here.
void StoreUIModel::OpenStore(UIWindowType, StoreType, const BIIAPExtra&, StorePosition, int, BoostTypeEnum) {
    CommonUtils::ShowCommonWarning("UI_store_too_few_gems");
}

void StoreUIModel::TryGetNewStoreTest() {}
