#include "game/services/AdjustPlugin.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/motion/Tween.h"
#include "game/core/TextUtils.h"
#include "game/net/BIManager.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"

void AdjustPlugin::Created() {
    auto known = [this](const AdjustAttribution& source) {
        attributionData = source;
        if (source.trackerName == "Invite" && !source.clickLabel.value_or("").empty()) inviteCode = *source.clickLabel;
        BIManager::Instance().SendCommonGameEvent(CommonGameEventType::AdjustIdUpdated, {GetTrackerID()});
    };
    Tween::After(10, [known] { Attribution::Instance().Start(known); }).On(*this).RealTime();   // so as not to slow down the start
    Run(FillSave());
}

// Goes on for ever, but ever more rarely: the service answers late, and another save may replace this one.
Routine AdjustPlugin::FillSave() {
    auto fill = [](Saved<std::string>& text, std::optional<std::string> found) {
        if (text->empty()) text = std::move(found);
    };
    for (float wait = 1;; wait = std::min(wait * 2, 64.0f)) {
        co_await RealSeconds(wait);
        auto& common = StorageManager::Instance().GetStorage<StorageCommon>();
        if (common.AdjustId->empty()) common.AdjustId = GetTrackerID();
        fill(common.InviteCode, inviteCode);
        fill(common.Idfa, GetIdfa());
        if (common.PlayerId != 0u) SetSessionParameter("playerId", std::to_string(common.PlayerId));
        if (!common.FirebaseInstanceId->empty()) SetPushToken(common.FirebaseInstanceId);
        if (!attributionData) continue;
        StorageMarketing& marketing = common.Marketing;
        fill(marketing.Tracker, attributionData->trackerName);
        fill(marketing.Network, attributionData->network);
        fill(marketing.Campaign, attributionData->campaign);
        fill(marketing.AdGroup, attributionData->adgroup);
        fill(marketing.Creative, attributionData->creative);
        fill(marketing.ClickLabel, attributionData->clickLabel);
    }
}

void AdjustPlugin::TrackEvent(const std::string& name, const std::string& info) const {
    AttributionEvent event{.Token = Attribution::Instance().Token(name)};
    if (event.Token.empty()) return Log::Warning("config not contain the event : {}", name);
    std::optional<JsonDocument> document = JsonDocument::Parse(info);
    if (!document || !document->Root().IsObject()) return Log::Warning("adjust send event invalid json");
    for (size_t i = 0; i < document->Root().Size(); ++i) {
        auto [key, value] = document->Root().At(i);
        event.Parameters[std::string(key)] = value.AsPlainText();
    }
    auto parameter = [&event](const char* key) {
        auto found = event.Parameters.find(key);
        return found == event.Parameters.end() ? "" : found->second;
    };
    if (name == "purchase" && parameter("isTest") != "true") {
        std::optional<double> price = ParseNumber<double>(parameter("price"));
        event.Currency = parameter("currency");
        event.TransactionId = parameter("transactionId");
        if (!price || event.Currency.empty() || event.TransactionId.empty()) return Log::Warning("adjust send event invalid json");
        event.Price = *price;
    }
    Attribution::Instance().Send(event);
}
