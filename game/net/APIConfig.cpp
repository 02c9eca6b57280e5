#include "game/net/APIConfig.h"

#include "game/core/ConfigurationController.h"

// If the settings name one group, the others have no routes. Requests that belong to no group keep theirs.
static constexpr struct {
    std::string_view name, uri;
} groups[] = {{"ChatAPIConfig", "/api/chat/"}, {"GuildAPIConfig", "/api/guild/"}};

const APIEntry* APIConfig::Find(std::string_view request) {
    const APIEntry* route = FindRoute(request);
    const std::string& only = ConfigurationController::Instance().API_Config_Class_Name;
    if (!route || only.empty()) return route;
    for (auto& [name, uri] : groups)
        if (name != only && route->uri.starts_with(uri)) return nullptr;
    return route;
}
