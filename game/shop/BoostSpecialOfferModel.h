// Offers more of a boost that the player has just used up.
#pragma once

#include "engine/core/Manager.h"

class LevelResult;

class BoostSpecialOfferModel : public Manager<BoostSpecialOfferModel> {
public:
    void TrySetBoostSpecialOffer(const LevelResult& result);
};
