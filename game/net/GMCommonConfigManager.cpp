#include "game/net/GMCommonConfigManager.h"

#include "engine/core/Log.h"
#include "game/core/EventManager.h"
#include "game/net/APIManager.h"
#include "proto/others.pb.h"

using Tessaly::Network::API::Protocol::CGetConfig, Tessaly::Network::API::Protocol::SGetConfig;

static constexpr float REQUEST_CD = 600, retry = 20;   // seconds

void GMCommonConfigManager::Init() {
    if (!std::exchange(inited, true)) Request();
}

void GMCommonConfigManager::Request() {
    ++requestCount;
    CGetConfig request;
    request.set_route("common");
    APIManager::Instance().Send(
        *this, request,
        [this](const SGetConfig& reply) {
            Apply(reply.config().json());
            Run(RequestAfter(REQUEST_CD));
        },
        [this](ErrorCode code, const std::string& text, const SGetConfig*) {
            Log::Info("GMCommonConfigManager request failed with errno = {} errmsg = {}", ToString(code), text);
            Run(RequestAfter(requestCount < 3 ? retry : REQUEST_CD));
        });
}

Routine GMCommonConfigManager::RequestAfter(float seconds) {
    co_await RealSeconds(seconds);
    Request();
}

void GMCommonConfigManager::Apply(const std::string& json) {
    if (json.empty() || json == lastJsonStr) return;
    std::string problem = "it is not a JSON object";
    std::optional<JsonDocument> read = JsonDocument::Parse(json, &problem);
    if (!read || !read->Root().IsObject()) return Log::Warning("The server's configuration is not used: {}", problem);
    config = std::move(*read);
    lastJsonStr = json;
    EventManager::Instance().Raise(GMCommonConfigRefreshEvent{});
}

Json GMCommonConfigManager::GetObject(std::string_view key, Json otherwise) const {
    Json value = config[key];
    return value ? value : otherwise;
}
