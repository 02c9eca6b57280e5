// Coupons: who follows a link that names one gets what it brings, once.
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
    void Take(const std::string& id, const Tessaly::Network::API::Protocol::Coupon& coupon);
    void Claim(const std::string& id);
    void Refused(const std::string& id, ErrorCode code);
    void Forget(const std::string& id);

    std::set<std::string> waiting, asking;                   // by number; those that are asked for stay among the others until then
    bool tapped = false;                                     // the player waits for an answer
};
