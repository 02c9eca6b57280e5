// The paths through a dining hall, from its door and back, and which of them are taken.
//
// A waypoint is a node below "NPCMoveSeat" in the hall. Its scale applies to whoever stands there. The name of its first child is the
// path, from the hall, of the node that guests are drawn in.
#pragma once

#include "engine/core/Node.h"
#include "game/config/DiningNavConfig.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>

class DiningPath {
public:
    struct Point {
        const NPCmoveHungConfig* cfg = nullptr;
        Ref<Node> wayPoint, layer;
    };
    struct Plot {                                    // what a figure in a story does at the end of its path
        std::string npcAnimation, standbyAnimation;
        std::function<void()> Callback;              // on arrival
        int Time = 0;                                // 0: npcAnimation loops; otherwise standbyAnimation follows it
        bool NeedDestroy = false;
    };
    struct NPCPath {                                 // as one guest walks it
        int pathId = -1;                             // -1 for a story's path
        const NPCMoveConfig* cfg = nullptr;
        std::vector<Point> points;                   // at least one
        int curIdx = 0;                              // the point to start at
        bool reverse = false;                        // only walks out, since another guest has taken this path
        bool isPlot = false;
        Plot playPlot;
        std::shared_ptr<const DiningNavConfig> tables;
        bool NeedPlayer(int pointId) const;          // whether something is done at this point
    };

    // Logs and leaves out rows without nodes and nodes without rows. Returns false if no path remains.
    bool Init(std::shared_ptr<const DiningNavConfig> tables, const Node* diningRoot);

    bool havePath() const { return !candidate.empty(); }
    std::optional<NPCPath> GetPath();                                  // a random free one; now taken
    // A path past a return point near `position`, in the world. If the nearest ones are all taken, it leads out along one of them.
    std::optional<NPCPath> GetPathByMinDistance(Vec2 position);
    std::optional<NPCPath> GetPathById(int pathId) const;              // doesn't mark it as taken
    std::optional<NPCPath> GenNPCPath(const std::vector<int>& pointIds, int start) const;   // a path for a story
    void FreePath(int pathId);

    int GetExclusivePathId(std::string_view npcName) const;            // 0 if this guest has none
    const std::vector<std::pair<std::string, int>>& GetExclusive() const { return exclusive; }
    Node* GetWaypoint(std::string_view name) const;
    Node* GetLayer(std::string_view name) const;
    Node* GetLayer(int pointId) const;

private:
    const Point* FindPoint(int pointId) const;
    const Point* FindPoint(std::string_view name) const;
    std::vector<Point> Resolve(const std::vector<int>& pointIds, int pathId) const;
    std::optional<NPCPath> FindPath(const std::vector<int>& pathIds, int pointId) const;
    std::optional<NPCPath> GetPathByPoint(int pointId, bool& taken);

    std::shared_ptr<const DiningNavConfig> dinNavCfg;
    std::vector<Point> wayPoints;                                      // all, in the order of their nodes
    std::map<int, NPCPath> paths;
    std::vector<int> candidate, usePath;                               // ids of free and taken paths
    std::vector<std::pair<std::string, int>> exclusive;                // guests with a path of their own, and its id
};
