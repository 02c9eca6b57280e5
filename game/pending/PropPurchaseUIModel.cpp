#include "game/shop/prompts/PropPurchaseUIModel.h"

void PropPurchaseUIModel::OpenPropPurchase(int) {}
