/*
 * Asks the parts that events add to a level for their counters and badges, in the order of
 * LevelParts, and leaves out those that return null.
 */
#include "game/activity/CollectionGameUI.h"

#include "game/activity/framework/ActivityModelInterface.h"
#include "game/activity/framework/ActivityUtils.h"

std::vector<ActivityGameUIInterface*> CollectionGameUI::Create(LevelCollection& level, Node& parent) {
    std::vector<ActivityGameUIInterface*> counters;
    for (LevelPartInterface* part : ActivityUtils::LevelParts(level))
        if (ActivityGameUIInterface* counter = part->MakeCounter(level, parent)) counters.push_back(counter);
    return counters;
}

std::vector<Node*> CollectionGameUI::CreateBadges(LevelCollection& level, Node& parent) {
    constexpr size_t room = 2;
    std::vector<Node*> badges;
    // With two badges collected, the parts that follow aren't asked, so no node is made without a
    // place for it.
    for (LevelPartInterface* part : ActivityUtils::LevelParts(level))
        if (Node* badge = badges.size() < room ? part->MakeBadge(level, parent) : nullptr) badges.push_back(badge);
    return badges;
}
