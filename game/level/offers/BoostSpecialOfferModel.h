// Offers more of a boost when the player has just used up the last one in a level and lost all the same.
#pragma once

#include "engine/core/Manager.h"
#include "game/shop/SaleModel.h"

class LevelResult;
enum class BoostTypeEnum;

class BoostSpecialOfferModel : public Manager<BoostSpecialOfferModel> {
public:
    bool TrySetBoostSpecialOffer(const LevelResult& result);
    bool TrySetBoostSpecialOffer(BoostTypeEnum boost);
    std::vector<SaleModel::Sale> GetBoostSpecialOfferConfig() const;   // the packages; empty while nothing is offered
    bool TryOpenDialog();                                    // at most once for each offer
    bool Open(bool isAuto = false);                          // false if nothing is offered
    void Bought(int shopItemId);
};
