// What the winning streak brings to a level: the boosts that are active, or the cakes that help by themselves.
#pragma once

class Node;

class WinStreakGameUIController {
public:
    static void Create(Node& parent);                // nothing if neither SuperCook nor SmallFood is active
};
