// Coupons (server/people/coupons.json). Links in letters name them.
#include "server/Answer.h"

#include "proto/coupon.pb.h"
#include "server/Guild.h"
#include "server/PlayerCard.h"

using namespace Tessaly::Network::API::Protocol;

ANSWER(ClaimCoupon) {
    const auto& coupons = visit.settings.people.Of<People::Coupons>().coupons;
    auto known = std::ranges::find(coupons, request.coupon_id(), &People::Coupon::id);
    if (known == coupons.end()) return COUPON_NOT_EXISTS_ERROR;
    auto& mine = visit.player->coupons;
    if (const uint64_t* before = mine.Find(known->id)) {
        if (*before + claimRetryTime < visit.now) return COUPON_ALREADY_CLAIMED_ERROR;
    } else {
        if (known->until && known->until < visit.now) return COUPON_EXPIRE_ERROR;
        auto others = std::ranges::count_if(visit.stores.Of<Player>(), [&](const Player& each) { return each.coupons.Find(known->id) != nullptr; });
        if (known->left && others >= known->left) return COUPON_NO_MORE_ERROR;
        mine[known->id] = visit.now;
    }
    const std::string locale = LocaleOf(*visit.player);
    Coupon& sent = *reply.mutable_coupon();
    sent.set_coupon_id(known->id);
    sent.set_title(TextIn(known->title, locale));
    sent.set_message(TextIn(known->message, locale));
    for (auto& [name, count] : known->rewards) {
        Coupon::Reward& reward = *sent.add_rewards();
        reward.set_reward_type(name);
        reward.set_reward_value(count);
    }
    return SUCCESS;
}
