// The world map.
#pragma once

#include "engine/core/Component.h"

class WorldModel;
class WorldPartController;
struct EnterWorldParm;

class WorldController : public Component {
public:
    void Init(WorldModel& world, const EnterWorldParm& parm);
    void Refresh();
    void ScrollToMap(int mapId);
    void ScrollToLevel(int levelId, bool snap);
    Routine FindNextLevel();                                // scrolls there and offers it
    WorldPartController* Part(int mapId) const;             // null when it isn't there
};
