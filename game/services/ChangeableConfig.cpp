/*
 * Looks up texts by key, a remote one before the default that AddChangeableConfig remembered. A
 * key that was never added has no default, so GetRemoteStringValue may answer with none.
 */
#include "game/services/ChangeableConfig.h"

#include "engine/data/Preferences.h"
#include "game/core/DebugUtil.h"
#include "platform/RemoteConfiguration.h"

// Empty both while the remote service is not ready and when it has no text, so callers fall back
// to the default in either case.
static std::string RemoteText(const std::string& key) {
    RemoteConfiguration& remote = RemoteConfiguration::Instance();
    return remote.Ready() ? remote.Text(key) : "";
}

std::optional<std::string> ChangeableConfig::AddChangeableConfig(const std::string& key, const std::string& value) {
    if (key.empty() || value.empty()) return std::nullopt;
    // Kept even if a remote text wins now, since a later lookup may need it.
    defaults[key] = value;
    std::string remote = RemoteText(key);
    return remote.empty() ? value : remote;
}

std::optional<std::string> ChangeableConfig::GetRemoteStringValue(const std::string& key) const {
    if (key.empty()) {
        DebugUtil::LogWarning("ChangeableConfig: key must not be null or empty");
        return std::nullopt;
    }
    if (std::string remote = RemoteText(key); !remote.empty()) return remote;
    auto known = defaults.find(key);
    return known == defaults.end() ? std::nullopt : std::optional(known->second);
}

void ChangeableConfig::SetGroupId(const std::string& groupId) {
    if (groupId.empty()) return Preferences::Instance().Delete("group");
    m_groupId = groupId;
    Preferences::Instance().SetText("group", groupId);
}
