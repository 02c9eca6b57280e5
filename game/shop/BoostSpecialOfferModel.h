// Offers more of a boost that the player has just used up in a level that he lost all the same.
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
    bool TryOpenDialog();                                    // once for each offer
    bool Open(bool isAuto = false);                          // as long as it lasts
    void Bought(int shopItemId);
};
