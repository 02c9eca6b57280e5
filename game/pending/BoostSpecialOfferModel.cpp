#include "game/shop/BoostSpecialOfferModel.h"

void BoostSpecialOfferModel::TrySetBoostSpecialOffer(const LevelResult&) {}
