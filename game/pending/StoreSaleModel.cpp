/*
 * Requests no store sales, so no gem sale is reported live.
 */
#include "game/shop/store/StoreSaleModel.h"

void StoreSaleModel::Init() {}

void StoreSaleModel::RequestActivityInfosFromServer() {}

bool StoreSaleModel::HasGemSaleLive() const { return false; }
