#include "game/ui/windows/ConflictDialogManager.h"

#include "game/core/FindRow.h"

const OrderConfig* ConflictDialogManager::RuleOf(const std::string& path) const {
    return FindRow(OrderConfigs, path, &OrderConfig::DialogName);
}

int ConflictDialogManager::GetWindowOrder(const std::string& path) const {
    const OrderConfig* rule = RuleOf(path);
    return rule ? rule->OrderId : -1;
}

std::vector<std::string> ConflictDialogManager::GetFriends(const std::string& path) const {
    std::vector<std::string> friends = {"Common/Pause",     "Common/Exit",          "Common/BigMagicPuddingStore",
                                        "Common/Moreguest", "Common/LevelFailedUI", "Common/ChooseProgress"};
    if (const OrderConfig* rule = RuleOf(path)) friends.insert(friends.end(), rule->Friends.begin(), rule->Friends.end());
    return friends;
}

bool ConflictDialogManager::CheckConflict(const std::string& path, const std::vector<std::string>& open) const {
    int order = GetWindowOrder(path);
    if (order < 1) return false;
    return std::ranges::any_of(open, [&](const std::string& other) {
        std::vector<std::string> friends = GetFriends(other);
        return GetWindowOrder(other) > order && std::ranges::find(friends, path) == friends.end();
    });
}
