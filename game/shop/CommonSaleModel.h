// Sales for all players; each sells one bundle.
#pragma once

#include "engine/core/Manager.h"
#include "game/shop/SaleModel.h"

class CommonSaleModel : public Manager<CommonSaleModel>, public SaleModel {
public:
    void RequestActivityInfosFromServer() override;          // the first call restores what the server sent shortly before this run
    std::vector<Sale> Offered() const;                       // what the player can buy, in the server's order
    bool OpenSaleUI(const Sale& sale) const;
    bool TryOpenDialog();                                    // opens a sale that hasn't opened by itself today

private:
    void RequestSales() override;
    void RestoreSales();
    bool Read(const SaleBundle& bundle, std::vector<SaleConfig>& offered) override;
    StorageCookSale& StateOf(const std::string& activityBundleId) const override;

    bool restored = false;
};
