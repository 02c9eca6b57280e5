// Which windows may stay open under a new one.
#pragma once

#include "game/config/ConfigManager.h"
#include "game/config/OrderConfig.h"

class ConflictDialogManager : public ConfigManager<ConflictDialogManager, OrderTables> {
public:
    static void InitConfigs() { Load("Configs/CommonConfig/conflict", "conflict"); }

    int GetWindowOrder(const std::string& path) const;                    // -1 if the path has no rule
    std::vector<std::string> GetFriends(const std::string& path) const;  // windows that stay open when this one opens
    // True if one of the `open` windows comes later in order and doesn't have this path among its friends.
    bool CheckConflict(const std::string& path, const std::vector<std::string>& open) const;

private:
    const OrderConfig* RuleOf(const std::string& path) const;
};
