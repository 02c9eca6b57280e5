/*
 * Asks everything that takes part in a level for its own HUD counter or victory badge, and
 * collects what comes back.
 */
#include "game/level/events/CollectionGameUI.h"

#include "game/level/events/ActivityModelInterface.h"
#include "game/level/events/ActivityUtils.h"

std::vector<ActivityGameUIInterface*> CollectionGameUI::Create(LevelCollection& level, Node& parent) {
    std::vector<ActivityGameUIInterface*> counters;
    for (LevelPartInterface* part : ActivityUtils::LevelParts(level))
        if (ActivityGameUIInterface* counter = part->MakeCounter(level, parent)) counters.push_back(counter);
    return counters;
}

void CollectionGameUI::CreateBadges(LevelCollection& level, const std::vector<Node*>& places) {
    size_t used = 0;
    // A part that makes no badge leaves its place to the next one.
    for (LevelPartInterface* part : ActivityUtils::LevelParts(level))
        if (used < places.size() && part->MakeBadge(level, *places[used])) ++used;
}
