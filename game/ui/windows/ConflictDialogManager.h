// Which windows may stay open under a new one.
#pragma once

#include "game/config/ConfigManager.h"
#include "game/config/OrderConfig.h"

class ConflictDialogManager : public ConfigManager<ConflictDialogManager, OrderTables> {
public:
    static void InitConfigs() { Load("Configs/CommonConfig/conflict", "conflict"); }

    int GetWindowOrder(const std::string& path) const;                    // -1 without a rule
    std::vector<std::string> GetFriends(const std::string& path) const;  // those that a window of this path leaves open
    // One of these windows is open, comes later in order and is no friend of this path.
    bool CheckConflict(const std::string& path, const std::vector<std::string>& open) const;

private:
    const OrderConfig* RuleOf(const std::string& path) const;
};
