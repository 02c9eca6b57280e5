// Coupons: who follows a link that names one gets what it brings, once. Each is kept on this device until the server has the save that
// holds its present: should another device's save take the place of this one, it is claimed again.
#pragma once

#include "engine/core/Manager.h"

#include <set>
#include <string>

enum class ErrorCode : int;
struct DeepLinkEvent;

namespace Tessaly::Network::API::Protocol {
class Coupon;
}

class DeepLinkModel : public Manager<DeepLinkModel> {
public:
    void OnWorking(const DeepLinkEvent& link);               // the game was opened by one, or the player has tapped on one
    void TryClaimCoupon();                                   // those that still wait for the server
    bool IsAsking() const { return !asking.empty(); }

private:
    void Claim(const std::string& id, uint64_t player);
    void Take(const std::string& id, const Tessaly::Network::API::Protocol::Coupon& coupon);
    void Refused(const std::string& id, ErrorCode code);

    std::set<std::string> asking;                            // by number
    bool tapped = false;                                     // the player waits for an answer
};
