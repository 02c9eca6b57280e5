// What the row of won levels brings, on the screen of a level: the boosts that are at work, and the cakes that help by themselves.
#pragma once

class Node;

class WinStreakGameUIController {
public:
    static void Create(Node& parent);                // nothing when there is nothing to see
};
