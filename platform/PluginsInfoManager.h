// Which services of other companies this build uses, and its accounts there, in one encrypted text so that they can't simply be read from
// the build. On the desktop it is the file "PluginsConfig.txt" in the player's data folder, and the key is the 16 characters of
// ORLENTA_PLUGINS_KEY. If it can be read, a service that it doesn't list is off, whatever the service's own file says.
#pragma once

#include "engine/core/Json.h"
#include "engine/core/Manager.h"

#include <optional>
#include <string>
#include <string_view>

class PluginsInfoManager : public Manager<PluginsInfoManager> {
public:
    PluginsInfoManager();
    bool UsePlugin(const std::string& name) const;           // "Adjust", "FaceBook", "FireBase"
    bool Allows(const std::string& name) const { return !config || UsePlugin(name); }
    Json GetPluginConfig(const std::string& name) const;     // empty if there is none

    // To prepare a build: encrypts {"m_Map": {"Adjust": {"events": [{"key": "purchase", "value": "4f8s1k"}]}}}.
    static std::optional<std::string> SaveToResourceJson(std::string_view json, std::string_view key);

    // In a list of pairs, the "value" of the first one with this "key"; empty if there is none.
    static std::string ValueOf(Json pairs, const std::string& key);

private:
    std::optional<JsonDocument> config;
};
