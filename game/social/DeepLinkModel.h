// Coupons: a player who follows a link with a coupon gets its rewards, once. The coupon is kept on this device until the server has the
// save with these rewards: if another device's save replaces that one, the coupon is claimed again.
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
    void OnWorking(const DeepLinkEvent& link);               // the game was opened by a link, or the player has tapped one
    void TryClaimCoupon();                                   // claims all that still wait for the server
    bool IsClaiming() const { return !claiming.empty(); }

private:
    void Claim(const std::string& id, uint64_t player);
    void GiveRewards(const std::string& id, const Tessaly::Network::API::Protocol::Coupon& coupon);
    void OnRefused(const std::string& id, ErrorCode code);

    std::set<std::string> claiming;                          // ids of the coupons being claimed
    bool tapped = false;                                     // the player has just tapped a link, so the result must be shown
};
