// Coupons that come by a link.
#pragma once

#include "engine/core/Manager.h"

class DeepLinkModel : public Manager<DeepLinkModel> {
public:
    void TryClaimCoupon();
};
