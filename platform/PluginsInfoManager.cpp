/*
 * Decrypts the plugin configuration once, on construction, and answers all lookups from the parsed
 * result. The file holds Base64 text around AES-128 ECB data around JSON; SaveToResourceJson
 * applies the same layers in the opposite direction.
 */
#include "platform/PluginsInfoManager.h"

#include "engine/core/Log.h"
#include "engine/data/Ciphers.h"
#include "engine/data/Files.h"

#include <cstdlib>

PluginsInfoManager::PluginsInfoManager() {
    std::optional<std::string> text = Files::Read(Files::DataFolder() + "/PluginsConfig.txt");
    // Having no file is normal and gives no warning; `config` stays empty, so Allows returns true
    // for every name.
    if (!text) return;
    const char* key = std::getenv("ORLENTA_PLUGINS_KEY");
    std::optional<std::string> bytes = FromBase64(*text);
    // A missing key, bad Base64 and a failed decryption all end in an empty `plain`, and so in the
    // warning below.
    std::optional<std::string> plain = key && bytes ? DecryptAes128Ecb(*bytes, key) : std::nullopt;
    if (plain) config = JsonDocument::Parse(*plain);
    if (!config) Log::Warning("PluginsConfig.txt cannot be read with ORLENTA_PLUGINS_KEY: each service uses its own file");
}

// The entry has to be an object: {"Adjust": true} doesn't switch the service on.
bool PluginsInfoManager::UsePlugin(const std::string& name) const { return GetPluginConfig(name).IsObject(); }

Json PluginsInfoManager::GetPluginConfig(const std::string& name) const { return config ? config->Root()["m_Map"][name] : Json(); }

std::optional<std::string> PluginsInfoManager::SaveToResourceJson(std::string_view json, std::string_view key) {
    std::optional<std::string> bytes = EncryptAes128Ecb(json, key);
    if (!bytes) return std::nullopt;
    return ToBase64(*bytes);
}

std::string PluginsInfoManager::ValueOf(Json pairs, const std::string& key) {
    for (Json pair : pairs)
        if (pair["key"].Text() == key) return std::string(pair["value"].Text());
    return {};
}
