#include "game/shop/prompts/PropPurchaseUIModel.h"

#include "game/config/GameConfigManager.h"
#include "game/shop/prompts/PropPurchaseUIController.h"
#include "game/ui/windows/CommonTextUIController.h"

void PropPurchaseUIModel::OpenPropPurchase(int utilityId) {
    if (const UtilityItemStore* item = GameConfigManager::Instance().GetUtilityItem(utilityId))
        PropPurchaseUIController::Open(*item);
    else
        CommonUtils::ShowCommonWarning("UI_store_none_left");
}
