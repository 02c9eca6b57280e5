#include "game/social/DeepLinkModel.h"

#include "engine/data/Preferences.h"
#include "game/core/DebugUtil.h"
#include "game/core/SDKEvents.h"
#include "game/core/TextUtils.h"
#include "game/level/windows/GameUIController.h"
#include "game/net/APIManager.h"
#include "game/services/DeepLinkPlugin.h"
#include "game/services/ItemChange.h"
#include "game/social/Presents.h"
#include "game/ui/windows/CommonTextUIController.h"
#include "proto/coupon.pb.h"

using namespace Tessaly::Network::API::Protocol;

static std::string CouponIn(const DeepLinkEvent::Values& values) {
    auto found = std::ranges::find(values, "couponId", [](auto& value) -> std::string_view { return value.first; });
    return found == values.end() ? "" : found->second;
}

void DeepLinkModel::OnWorking(const DeepLinkEvent& link) {
    Preferences::Instance().Delete(DeepLinkPlugin::lastQuery);
    if (link.route != "coupon" || CouponIn(link.rawData).empty()) return;
    couponId = CouponIn(link.rawData);
    tapped = true;
    if (!GameUIController::IsCooking()) TryClaimCoupon();
}

void DeepLinkModel::TryClaimCoupon() {
    if (couponId.empty()) couponId = CouponIn([&] {
        DeepLinkEvent::Values values;
        for (auto& [name, value] : Utils::ParseQueryString(Preferences::Instance().GetText(DeepLinkPlugin::lastQuery))) values.emplace_back(name, value);
        return values;
    }());
    if (couponId.empty() || asking || !APIManager::Instance().HasLogin()) return;
    asking = true;
    CClaimCoupon request;
    request.set_coupon_id(couponId);
    APIManager::Instance().Send(
        *this, request,
        [this, id = couponId](const SClaimCoupon& reply) {
            asking = false;
            Take(id, reply.coupon());
        },
        [this](ErrorCode code, const std::string& text, const SClaimCoupon*) {
            asking = false;
            DebugUtil::Log("deeplink error: {}", text);
            Refused(code);
        });
}

// An empty answer, or one whose presents nobody knows here, may be better next time.
void DeepLinkModel::Take(const std::string& id, const Coupon& coupon) {
    RewardList rewards;
    for (const Coupon::Reward& reward : coupon.rewards()) Presents::AddTo(rewards, reward.reward_type(), reward.reward_value());
    if (rewards.Empty()) return;
    if (!Presents::Receive("coupon/" + id, rewards, {ItemChangeReason::Coupon})) return Refused(ErrorCode::CouponAlreadyClaimedError);
    Forget();
    std::string words = StringExtension::IsEmptyString(coupon.title()) ? "" : coupon.title();
    if (!StringExtension::IsEmptyString(coupon.message())) words += (words.empty() ? "" : "\n") + coupon.message();
    Presents::Show(rewards, words);
}

void DeepLinkModel::Refused(ErrorCode code) {
    const char* why = nullptr;
    switch (code) {
        case ErrorCode::CouponNotExistsError: why = "UI_Coupon_Unknown"; break;
        case ErrorCode::CouponAlreadyClaimedError: why = "UI_Coupon_Claimed"; break;
        case ErrorCode::CouponExpireError: why = "UI_Coupon_Over"; break;
        default: break;
    }
    bool told = std::exchange(tapped, false);
    if (told) CommonUtils::ShowCommonTip(why ? why : "UI_Coupon_Later");
    if (why) Forget();
}

void DeepLinkModel::Forget() {
    couponId.clear();
    tapped = false;
    Preferences::Instance().Delete(DeepLinkPlugin::lastQuery);
}
