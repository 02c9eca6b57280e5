#include "game/social/DeepLinkModel.h"

#include "engine/core/Log.h"
#include "engine/data/Preferences.h"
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
    waiting.insert(CouponIn(link.rawData));
    tapped = true;
    if (!GameUIController::IsCooking()) TryClaimCoupon();
}

void DeepLinkModel::TryClaimCoupon() {
    DeepLinkEvent::Values values;
    for (auto& [name, value] : Utils::ParseQueryString(Preferences::Instance().GetText(DeepLinkPlugin::lastQuery))) values.emplace_back(name, value);
    if (std::string kept = CouponIn(values); !kept.empty()) waiting.insert(kept);
    if (!APIManager::Instance().HasLogin()) return;
    for (const std::string& id : waiting)
        if (asking.insert(id).second) Claim(id);
}

void DeepLinkModel::Claim(const std::string& id) {
    CClaimCoupon request;
    request.set_coupon_id(id);
    APIManager::Instance().Send(
        *this, request,
        [this, id](const SClaimCoupon& reply) {
            asking.erase(id);
            Take(id, reply.coupon());
        },
        [this, id](ErrorCode code, const std::string& text, const SClaimCoupon*) {
            asking.erase(id);
            Log::Info("deeplink error: {}", text);
            Refused(id, code);
        });
}

// An empty answer, or one whose presents nobody knows here, may be better next time.
void DeepLinkModel::Take(const std::string& id, const Coupon& coupon) {
    RewardList rewards;
    for (const Coupon::Reward& reward : coupon.rewards()) Presents::AddTo(rewards, reward.reward_type(), reward.reward_value());
    if (rewards.Empty()) return;
    if (!Presents::Receive("coupon/" + id, rewards, {ItemChangeReason::Coupon})) return Refused(id, ErrorCode::CouponAlreadyClaimedError);
    Forget(id);
    std::string words = StringExtension::IsEmptyString(coupon.title()) ? "" : coupon.title();
    if (!StringExtension::IsEmptyString(coupon.message())) words += (words.empty() ? "" : "\n") + coupon.message();
    Presents::Show(rewards, words);
}

void DeepLinkModel::Refused(const std::string& id, ErrorCode code) {
    const char* why = nullptr;
    switch (code) {
        case ErrorCode::CouponNotExistsError: why = "UI_Coupon_Unknown"; break;
        case ErrorCode::CouponAlreadyClaimedError: why = "UI_Coupon_Claimed"; break;
        case ErrorCode::CouponExpireError: why = "UI_Coupon_Over"; break;
        default: break;
    }
    bool told = std::exchange(tapped, false);
    if (told) CommonUtils::ShowCommonTip(why ? why : "UI_Coupon_Later");
    if (why) Forget(id);
}

void DeepLinkModel::Forget(const std::string& id) {
    waiting.erase(id);
    if (!waiting.empty()) return;
    tapped = false;
    Preferences::Instance().Delete(DeepLinkPlugin::lastQuery);
}
