// The world map.
#pragma once

#include "engine/core/Component.h"

class LevelController;
class WorldModel;
class WorldPartController;
class WorldScrollMapController;
struct EnterWorldParm;

class WorldController : public Component {
public:
    static WorldController* Instance();                     // null when the player is elsewhere
    // `scroll` is the window that shows the map; the scene has opened it.
    void Init(const WorldModel& world, WorldScrollMapController& scroll, const EnterWorldParm& parm);
    void Refresh();

    void ScrollToMap(int mapId);
    void ScrollToLevel(int levelId, bool glide);
    void ScrollToFirstKey();                                // and offers its level
    Routine FindExtraJob(int levelId);                      // opens the nearest level that is offered again, or else the next one; -1 = any
    void AutoOpenLevelStartUI(int levelId);
    Routine KeyFly();                                       // the last key won flies from its level to the key box

    WorldPartController* Part(int mapId) const;             // null when it isn't there
    WorldPartController* GetWorldPartControllerByLevelId(int levelId) const;
    WorldPartController* LastPart() const;                  // from which the way leads to the next world

    Ref<WorldScrollMapController> ScrollMapController;
    std::vector<Ref<WorldPartController>> WorldPartControllers;
    std::vector<Ref<LevelController>> LevelControllers;     // of all parts

private:
    void Created() override;
    void MakeParts(const WorldModel& world, const EnterWorldParm& parm);
    void MakeLand(const WorldModel& world, const EnterWorldParm& parm);
    Routine Begin(bool recommend, int levelId, bool navigate);
    Routine Offer(int levelId);
    LevelController* Level(int levelId) const;
};
