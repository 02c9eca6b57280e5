// Coupons that come by a link.
#pragma once

#include "engine/core/Manager.h"

struct DeepLinkEvent;

class DeepLinkModel : public Manager<DeepLinkModel> {
public:
    void OnWorking(const DeepLinkEvent& link);               // the game was opened by one
    void TryClaimCoupon();
};
