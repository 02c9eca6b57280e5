// Sales for everybody: one bundle each.
#pragma once

#include "engine/core/Manager.h"
#include "game/shop/SaleModel.h"

class CommonSaleModel : public Manager<CommonSaleModel>, public SaleModel {
public:
    Sale Offered() const;                                    // the first that the player can buy; null for none
    bool OpenSaleUI() { return Open(Offered()); }
    bool TryOpenDialog();                                    // tells of one, once a day

private:
    bool Open(const Sale& sale) const;
    void Ask() override;
    bool Read(const SaleBundle& bundle, std::vector<SaleConfig>& offered) override;
    StorageCookSale& StateOf(const std::string& activityBundleId) const override;
};
