#include "game/services/ChangeableConfig.h"

#include "engine/data/Preferences.h"

void ChangeableConfig::SetGroupId(const std::string& groupId) {
    if (groupId.empty()) return Preferences::Instance().Delete("group");
    m_groupId = groupId;
    Preferences::Instance().SetText("group", groupId);
}
