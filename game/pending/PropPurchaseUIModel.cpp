/*
 * Answers every purchase request with the none-left warning, whatever the argument.
 */
#include "game/shop/prompts/PropPurchaseUIModel.h"

#include "game/ui/windows/CommonTextUIController.h"

void PropPurchaseUIModel::OpenPropPurchase(int) { CommonUtils::ShowCommonWarning("UI_store_none_left"); }
