#include "game/shop/CommonSaleModel.h"

void CommonSaleModel::RequestActivityInfosFromServer() {}

void CommonSaleModel::TryPullBundleRes() {}

void CommonSaleModel::CheckActivityResState() {}
