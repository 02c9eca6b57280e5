// Coupons, as links in letters name them. They are a table that anybody may change, server/people/coupons.json.
#include "server/Answer.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "proto/coupon.pb.h"

using namespace Tessaly::Network::API::Protocol;

// Who did not hear that he has got it asks again; his save knows what it has received.
static constexpr uint64_t asksAgain = 14ull * 24 * 3600 * 1000;

namespace {

struct KnownCoupon {
    std::string id;
    int left = 0;                          // for so many players; 0: for everybody
    uint64_t until = 0;                    // milliseconds since 1970; 0: for ever
    OrderedMap<std::string, Coupon> coupon;   // by locale; the presents are those of "en"
    ColumnList Columns() const;
};
COLUMNS(KnownCoupon, id, left, until, coupon)

}  // namespace

static std::optional<KnownCoupon> Find(const std::string& folder, const std::string& id) {
    if (folder.empty()) return std::nullopt;
    std::string problem, path = folder + "/coupons.json";
    auto file = JsonDocument::Parse(Files::Read(path).value_or(""), &problem);
    std::vector<KnownCoupon> coupons;
    ReadContext context;
    if (!file || !ColumnValue<std::vector<KnownCoupon>>::Read(coupons, (*file)["coupons"], context)) Log::Error("{}: {}{}", path, problem, context.problem);
    auto found = std::ranges::find(coupons, id, &KnownCoupon::id);
    return found == coupons.end() ? std::nullopt : std::optional(std::move(*found));
}

ANSWER(ClaimCoupon) {
    std::optional<KnownCoupon> known = Find(visit.settings.people, request.coupon_id());
    if (!known) return COUPON_NOT_EXISTS_ERROR;
    auto& mine = visit.player->coupons;
    if (const uint64_t* before = mine.Find(known->id); before && *before + asksAgain < visit.now) return COUPON_ALREADY_CLAIMED_ERROR;
    if (!mine.Find(known->id)) {
        if (known->until && known->until < visit.now) return COUPON_EXPIRE_ERROR;
        auto others = std::ranges::count_if(visit.stores.Of<Player>(), [&](const Player& each) { return each.coupons.Find(known->id) != nullptr; });
        if (known->left && others >= known->left) return COUPON_NO_MORE_ERROR;
        mine[known->id] = visit.now;
    }
    Coupon& sent = *reply.mutable_coupon();
    sent = known->coupon.Get("en");
    if (const Coupon* own = known->coupon.Find(visit.player->locale)) {
        sent.set_title(own->title());
        sent.set_message(own->message());
    }
    sent.set_coupon_id(known->id);
    return SUCCESS;
}
