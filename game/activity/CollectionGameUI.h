// What events show in a level and after it. Each makes its own: LevelPartInterface in ActivityModelInterface.h.
#pragma once

#include <vector>

class ActivityGameUIInterface;
class LevelCollection;
class Node;

class CollectionGameUI {
public:
    static std::vector<ActivityGameUIInterface*> Create(LevelCollection& level, Node& parent);   // the counters in the HUD
    static std::vector<Node*> CreateBadges(LevelCollection& level, Node& parent);                // two at most, beside a won level's pay
};
