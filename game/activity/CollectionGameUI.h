// The counters of the events for which a level's guests leave things.
#pragma once

#include <vector>

class ActivityGameUIInterface;
class LevelCollection;
class Node;

class CollectionGameUI {
public:
    static std::vector<ActivityGameUIInterface*> Create(LevelCollection& level, Node& topBar);   // in the HUD
    static std::vector<Node*> CreateBadges(LevelCollection& level, Node& parent);                // in the windows after a level
};
