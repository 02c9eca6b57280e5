// Sales for everybody: one bundle each.
#pragma once

#include "engine/core/Manager.h"
#include "game/shop/SaleModel.h"

class CommonSaleModel : public Manager<CommonSaleModel>, public SaleModel {
public:
    void RequestActivityInfosFromServer() override;          // also what it told shortly before this run holds
    std::vector<Sale> Offered() const;                       // what the player can buy, in the server's order
    bool OpenSaleUI(const Sale& sale) const;
    bool TryOpenDialog();                                    // tells of one that it has not told of today

private:
    void Ask() override;
    void Recall();
    bool Read(const SaleBundle& bundle, std::vector<SaleConfig>& offered) override;
    StorageCookSale& StateOf(const std::string& activityBundleId) const override;

    bool recalled = false;
};
