// What the world map does when the player enters it. With the defaults it only appears.
#pragma once

enum class EActivityType;

struct EnterWorldParm {
    int WorldId = -1;                    // -1 = the current one
    bool RecommendLevel = false;         // after a won level: offers the next one
    int AutoOpenLevelId = -1;            // offers this level
    bool Navigate = false;               // scrolls to the next level
    int AutoMapID = -1;                  // scrolls to this restaurant
    int OpenAnimationMapId = -1;         // shows this restaurant opening
    bool IsOtherEnter = false;           // the player comes from another world
    bool NeedToEnd = false;              // scrolls to the end
    EActivityType HomeOf{};              // opens this event's window, since the player comes from one of its levels
};
