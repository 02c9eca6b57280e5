/*
 * Requests no offers, pulls no bundles and keeps the user group as it is.
 */
#include "game/shop/SpecialOfferSaleModel.h"

void SpecialOfferSaleModel::RequestActivityInfosFromServer() {}

void SpecialOfferSaleModel::TryPullBundleRes() {}

void SpecialOfferSaleModel::CheckActivityResState() {}

void SpecialOfferSaleModel::ResetUserGroup() {}
