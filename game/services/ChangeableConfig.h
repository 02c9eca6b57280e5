// What changes from afar, without a new version of the game. So far that is the group of players that tries things out
// together with this one.
#pragma once

#include "engine/core/Manager.h"

#include <string>

class ChangeableConfig : public Manager<ChangeableConfig> {
public:
    const std::string& GetGroups() const { return m_groupId; }   // empty until the server has told it
    void SetGroupId(const std::string& groupId);                 // empty: no group any more

private:
    std::string m_groupId;
};
