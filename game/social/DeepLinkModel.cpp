#include "game/social/DeepLinkModel.h"

#include "engine/core/Log.h"
#include "engine/data/Utf8.h"
#include "game/config/Text.h"
#include "game/core/TextUtils.h"
#include "game/economy/Arriving.h"
#include "game/economy/GiftController.h"
#include "game/economy/Presents.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/checkchain/CheckStep.h"
#include "game/net/APIManager.h"
#include "game/net/ProfileSync.h"
#include "game/net/SDKEvents.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/services/DeepLinkPlugin.h"
#include "game/services/ItemChange.h"
#include "game/social/PendingRecords.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "proto/coupon.pb.h"

using namespace Tessaly::Network::API::Protocol;

namespace {

struct FollowedCoupon {
    std::string Id;
    uint64_t Player = 0;                                     // number of the player who claims it; 0: nobody yet
    uint64_t Version = 0;                                    // of the first save that contains its rewards
    ColumnList Columns() const;
};

}  // namespace
COLUMNS(FollowedCoupon, Id, Player, Version)

static constexpr const char* followedCoupons = "Coupons";

static std::string PresentId(const std::string& id) { return "coupon/" + id; }

static std::string CouponIn(const DeepLinkEvent::Values& values) {
    auto found = std::ranges::find_if(values, [](const auto& value) { return value.first == "couponId"; });
    return found == values.end() ? "" : RepairedUtf8(found->second);   // a link can hold any byte
}

static void UpdateCoupon(const std::string& id, const std::optional<FollowedCoupon>& note) {
    auto coupons = PendingRecords::Read<FollowedCoupon>(followedCoupons);
    std::erase_if(coupons, [&](const FollowedCoupon& each) { return each.Id == id; });
    if (note) coupons.push_back(*note);
    PendingRecords::Write(followedCoupons, coupons);
}

// Runs each time the lobby appears, so also after a choice between saves and after a level.
CHECK_STEP(TheFirstCheck) {
    DeepLinkModel::Instance().TryClaimCoupon();
    return false;
}

void DeepLinkModel::OnWorking(const DeepLinkEvent& link) {
    Preferences::Instance().Delete(DeepLinkPlugin::lastQuery);
    std::string id = CouponIn(link.rawData);
    if (link.route != "coupon" || id.empty()) return;
    if (Presents::Received(PresentId(id))) return CommonUtils::ShowCommonTip("UI_Coupon_Claimed");
    UpdateCoupon(id, FollowedCoupon{id});
    tapped = true;
    if (!SceneFsm::Instance().IsCooking()) TryClaimCoupon();
}

// During a save conflict nothing is claimed: the rewards would be lost if the other save is chosen.
void DeepLinkModel::TryClaimCoupon() {
    std::string unhandled = CouponIn(Utils::ParseQueryString(Preferences::Instance().GetText(DeepLinkPlugin::lastQuery)));
    if (!unhandled.empty()) UpdateCoupon(unhandled, FollowedCoupon{unhandled});
    Preferences::Instance().Delete(DeepLinkPlugin::lastQuery);
    if (!APIManager::Instance().HasLogin() || ProfileSync::Instance().InConflict()) return;
    for (const FollowedCoupon& each : PendingRecords::Read<FollowedCoupon>(followedCoupons)) {
        if (each.Player != 0 && each.Player != CurrentPlayerId()) continue;   // another player has claimed it
        if (!Presents::Received(PresentId(each.Id))) Claim(each.Id, CurrentPlayerId());
        else if (each.Version <= ProfileSync::Instance().RemoteVersionACK()) UpdateCoupon(each.Id, {});
    }
}

void DeepLinkModel::Claim(const std::string& id, uint64_t player) {
    if (!claiming.insert(id).second) return;
    UpdateCoupon(id, FollowedCoupon{id, player});
    CClaimCoupon request;
    request.set_coupon_id(id);
    APIManager::Instance().Send(
        *this, request,
        [this, id, present = CheckChainModel::Instance().ExpectWindow()](const SClaimCoupon& reply) {
            claiming.erase(id);
            GiveRewards(id, reply.coupon());
        },
        [this, id](ErrorCode code, const std::string& text, const SClaimCoupon*) {
            claiming.erase(id);
            Log::Info("deeplink error: {}", text);
            OnRefused(id, code);
        });
}

// If the answer is empty or has an unknown reward, the coupon is kept and tried again later.
void DeepLinkModel::GiveRewards(const std::string& id, const Coupon& coupon) {
    RewardList rewards;
    for (const Coupon::Reward& reward : coupon.rewards()) Presents::AddTo(rewards, reward.reward_type(), reward.reward_value());
    if (rewards.Empty() || !Presents::AreAllKnown(coupon.rewards())) return OnRefused(id, ErrorCode::UnknownError);
    if (!Presents::Receive(PresentId(id), rewards, {ItemChangeReason::Coupon})) return;
    UpdateCoupon(id, FollowedCoupon{id, CurrentPlayerId(), StorageManager::Instance().LocalVersion});
    tapped = false;
    auto given = [](const std::string& text, const char* usual) { return StringExtension::IsEmptyString(text) ? Text(usual) : text; };
    Presents::Show([goods = Arriving(rewards), title = given(coupon.title(), "UI_Coupon_Title"),
                    words = given(coupon.message(), "UI_take_your_reward_text")] {
        GiftController::Open("Common/Coupon", goods, title, words);
    });
}

void DeepLinkModel::OnRefused(const std::string& id, ErrorCode code) {
    const char* why = nullptr;
    switch (code) {
        case ErrorCode::ParameterError:
        case ErrorCode::CouponNotExistsError: why = "UI_Coupon_Unknown"; break;
        case ErrorCode::CouponAlreadyClaimedError: why = "UI_Coupon_Claimed"; break;
        case ErrorCode::CouponNoMoreError:
        case ErrorCode::CouponExpireError: why = "UI_Coupon_Over"; break;
        default: break;
    }
    if (std::exchange(tapped, false)) CommonUtils::ShowCommonTip(why ? why : "UI_Coupon_Later");
    if (why) UpdateCoupon(id, {});
}
