// The row's boosts on the screen of a level.
#pragma once

class LevelCollection;
class Node;

class WinStreakGameUIController {
public:
    static WinStreakGameUIController* Create(LevelCollection& level, Node& parent);   // null when there are none
};
