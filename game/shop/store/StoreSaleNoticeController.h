// Announces a gem sale, or hands over the coupon that starts it.
#pragma once

#include "game/shop/store/StoreSaleModel.h"
#include "game/ui/windows/UIWindow.h"
#include "views/StoreSaleNoticeView.h"

class StoreSaleNoticeController : public WindowOf<StoreSaleNoticeView> {
public:
    static StoreSaleNoticeController* Open(StoreSaleModel::Sale sale, bool isCoupon);

private:
    void SetData(StoreSaleModel::Sale sale, bool isCoupon);
    void OnCheckButtonClick();

    StoreSaleModel::Sale sale;
    bool isCoupon = false;
};
