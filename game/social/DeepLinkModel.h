// Coupons: who follows a link that names one gets what it brings, once.
#pragma once

#include "engine/core/Manager.h"

#include <string>

enum class ErrorCode : int;
struct DeepLinkEvent;

namespace Tessaly::Network::API::Protocol {
class Coupon;
}

class DeepLinkModel : public Manager<DeepLinkModel> {
public:
    void OnWorking(const DeepLinkEvent& link);               // the game was opened by one, or the player has tapped on one
    void TryClaimCoupon();                                   // the one that still waits for the server, if any
    bool IsAsking() const { return asking; }

private:
    void Take(const std::string& id, const Tessaly::Network::API::Protocol::Coupon& coupon);
    void Refused(ErrorCode code);
    void Forget();

    std::string couponId;
    bool asking = false;
    bool tapped = false;                                     // the player waits for an answer
};
