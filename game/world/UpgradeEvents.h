// What the restaurant shows when something better was delivered.
#pragma once

#include "engine/core/Ref.h"

#include <vector>

class Node;

struct NeedUpAnim {
    int type = 0, id = 0, level = 0;                        // the id of a food or an area
};

struct UpGradeEvent {
    std::vector<NeedUpAnim> Delivered;
};

struct UpGradeFinishEvent {                                 // a moment later
    std::vector<Ref<Node>> Shown;                           // what has changed before the player's eyes
};
