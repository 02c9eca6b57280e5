// Offers chosen by what the player has paid so far, one after the other or two side by side.
#pragma once

#include "engine/core/Manager.h"
#include "game/shop/SaleModel.h"

class SpecialOfferSaleModel : public Manager<SpecialOfferSaleModel>, public SaleModel {
public:
    std::vector<Sale> Offered() const;                       // what the window would show now; may be empty
    bool OpenSaleSpecialOfferUI();
    void ResetUserGroup() { Forget(); }                      // when the save was replaced

private:
    void RequestSales() override;
    bool Read(const SaleBundle& bundle, std::vector<SaleConfig>& offered) override;
    StorageCookSale& StateOf(const std::string& activityBundleId) const override;
};
