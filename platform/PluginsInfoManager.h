// Which services of other companies this build has, and the accounts that it has there: one enciphered text, so that a build can be
// prepared without its parts lying open. On the desktop it is "PluginsConfig.txt" of the player's data folder, its key the 16 letters
// of ORLENTA_PLUGINS_KEY. Without it each service goes by a file of its own.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/Json.h"

#include <optional>
#include <string>
#include <string_view>

class PluginsInfoManager : public Manager<PluginsInfoManager> {
public:
    PluginsInfoManager();
    bool UsePlugin(const std::string& name) const;           // "Adjust", "FaceBook", "FireBase"
    bool Allows(const std::string& name) const { return !config || UsePlugin(name); }
    Json GetPluginConfig(const std::string& name) const;     // nothing when it is not there

    // For who prepares a build: {"m_Map": {"Adjust": {"events": [{"key": "purchase", "value": "4f8s1k"}]}}}, enciphered.
    static std::optional<std::string> SaveToResourceJson(std::string_view json, std::string_view key);

    // The "value" of the first entry of a list of pairs that has this "key"; empty when there is none.
    static std::string ValueOf(Json pairs, const std::string& key);

private:
    std::optional<JsonDocument> config;
};
