#include "game/ads/PromotionManager.h"

#include "engine/core/Log.h"
#include "engine/net/Http.h"
#include "game/ads/PromoController.h"
#include "game/core/GameDay.h"
#include "game/core/NetworkFileIOManager.h"
#include "game/net/APIManager.h"
#include "game/save/DeviceHelper.h"
#include "game/save/StorageCook.h"
#include "game/world/CareerUtils.h"
#include "platform/OtherApps.h"
#include "proto/others.pb.h"

using Tessaly::Network::API::Protocol::CGetConfig, Tessaly::Network::API::Protocol::SGetConfig;

COLUMNS(PromotionApp, priority, iconURL, appName, appId, url, des, scheme, imp_url, rType, rValue, platforms, minLevel, maxLevel)

static bool IsForUs(const PromotionApp& app) { return std::ranges::count(app.platforms, DeviceHelper::GetPlatform()) > 0; }

// If the entry of one game is unreadable, the others are still used.
void PromotionManager::RequestPromotionConfig() {
    CGetConfig request;
    request.set_route("crossPromo");
    auto take = [this](const SGetConfig& reply) {
        auto config = JsonDocument::Parse(reply.config().json());
        if (!config) return;
        std::vector<PromotionApp> apps;
        for (Json each : (*config)["apps"]) {
            PromotionApp app;
            ReadContext context;
            if (ReadRecord(app, each, context)) apps.push_back(std::move(app));
            else Log::Info("A promotion cannot be read: {}", context.problem);
        }
        std::ranges::stable_sort(apps, {}, &PromotionApp::priority);
        isOpen = (*config)["popUpLevel"].Int() == 1;
        coolDownTime = std::clamp<int64_t>((*config)["cooldownMinutes"].Int(), 0, 1'000'000) * 60'000;
        maxPopTimes = static_cast<int>((*config)["maxPopTimes"].Int());
        promotionApps = std::move(apps);
        for (const PromotionApp& app : promotionApps)
            if (IsForUs(app)) NetworkFileIOManager::Instance().GetFileBytesWithUrl(app.iconURL);
    };
    auto failed = [](ErrorCode code, const std::string& text, const SGetConfig*) { Log::Info("No promotions: {} {}", static_cast<int>(code), text); };
    APIManager::Instance().Send(*this, request, take, failed);
}

// ---- Which one

bool PromotionManager::IsPromotionEnabled(const PromotionApp& app, bool ignoreCD) {
    if (!IsForUs(app) || OtherApps::Instance().IsInstalled(app.appId) || !CommonUtils::IsOpenFrom(app.minLevel)) return false;
    const StorageCookPromotion* seen = PlayerSave().PromotionDataNew.Find(app.appName);
    if (!ignoreCD && seen) {
        int64_t since = GameDay::Now() - PlayerSave().LastPromotionPopTime;
        if (seen->WatchCount >= maxPopTimes || (since >= 0 && since < coolDownTime)) return false;
    }
    return NetworkFileIOManager::Instance().GetFileBytesWithUrl(app.iconURL) != nullptr;
}

bool PromotionManager::IsHavePromotionCanPop(bool ignoreCD) {
    return std::ranges::any_of(promotionApps, [&](const PromotionApp& app) { return IsPromotionEnabled(app, ignoreCD); });
}

bool PromotionManager::TryPopPromotion(bool ignoreCD) {
    StorageCook& save = PlayerSave();
    const PromotionApp* chosen = nullptr;
    for (const PromotionApp& app : promotionApps) {
        if (!IsPromotionEnabled(app, ignoreCD)) continue;
        if (!chosen) chosen = &app;
        if (app.appName == save.LastPromotionPopAppName.Get()) continue;
        chosen = &app;
        break;
    }
    if (!chosen || !PromoController::Open(*chosen)) return false;
    save.LastPromotionPopAppName = chosen->appName;
    if (chosen->imp_url.starts_with("http")) Http::Instance().Send(*this, {.url = chosen->imp_url, .timeout = 10}, [](const HttpReply&) {});
    if (!ignoreCD) AddPromotionWatchCount(chosen->appName);
    return true;
}

void PromotionManager::AddPromotionWatchCount(const std::string& appName) {
    ++PlayerSave().PromotionDataNew.GetOrAdd(appName).WatchCount;
    PlayerSave().LastPromotionPopTime = GameDay::Now();
}

bool PromotionManager::TryPlayPromotionApp(const PromotionApp& app) {
    if (OtherApps::Instance().IsInstalled(app.appId)) return false;
    Device::Instance().OpenPage(app.url);
    return true;
}
