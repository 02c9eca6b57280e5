// What events show in a level and after it. Each event makes its own: LevelPartInterface in ActivityModelInterface.h.
#pragma once

#include <vector>

class ActivityGameUIInterface;
class LevelCollection;
class Node;

class CollectionGameUI {
public:
    static std::vector<ActivityGameUIInterface*> Create(LevelCollection& level, Node& parent);   // the counters in the HUD
    static void CreateBadges(LevelCollection& level, const std::vector<Node*>& places);          // in the victory window: one in each place
};
