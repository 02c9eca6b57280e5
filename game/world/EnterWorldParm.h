// What the world map does when the player enters it. With the defaults it only appears.
#pragma once

enum class EActivityType;

struct EnterWorldParm {
    int WorldId = -1;                    // -1 = the one that he is in
    bool RecommendLevel = false;         // after a won level: offers the next one
    int AutoOpenLevelId = -1;            // offers this one
    bool Navigate = false;               // scrolls to the next level
    int AutoMapID = -1;                  // scrolls to this restaurant
    int OpenAnimationMapId = -1;         // which opens before his eyes
    bool IsOtherEnter = false;           // he comes from another world
    bool NeedToEnd = false;              // scrolls to the end
    EActivityType HomeOf{};              // opens this event's window: he comes from one of its levels
};
