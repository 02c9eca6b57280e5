// What changes from afar, without a new version of the game: texts that take the place of the packed ones, and the group of
// players that tries things out together with this one.
#pragma once

#include "engine/core/Manager.h"

#include <optional>
#include <string>
#include <unordered_map>

class ChangeableConfig : public Manager<ChangeableConfig> {
public:
    // Remembers `value` as the default of the key, and answers with the value from afar when there is one. None when either is
    // empty.
    std::optional<std::string> AddChangeableConfig(const std::string& key, const std::string& value);
    std::optional<std::string> GetRemoteStringValue(const std::string& key) const;   // or the default

    const std::string& GetGroups() const { return m_groupId; }   // empty until the server has told it
    void SetGroupId(const std::string& groupId);                 // empty: no group any more

private:
    std::string m_groupId;
    std::unordered_map<std::string, std::string> defaults;
};
