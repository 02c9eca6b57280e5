// The ways through a dining hall, from its door and back, and which of them somebody walks.
//
// A waypoint is a node below "NPCMoveSeat" in the hall. Its scale is that of who stands there; the name of its first child is the
// path of the node, below the hall, that he is drawn in.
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
    struct Plot {                                    // what a story lets him do at the end
        std::string npcAnimation, standbyAnimation;
        std::function<void()> Callback;              // he is there
        int Time = 0;                                // 0: npcAnimation goes on and on; else the other one follows it
        bool NeedDestroy = false;
    };
    struct NPCPath {                                 // as one guest walks it
        int pathId = -1;                             // none for a story's
        const NPCMoveConfig* cfg = nullptr;
        std::vector<Point> points;                   // one at least
        int curIdx = 0;                              // where he begins
        bool reverse = false;                        // he only goes out, since somebody else has this path
        bool isPlot = false;
        Plot playPlot;
        std::shared_ptr<const DiningNavConfig> tables;
        bool NeedPlayer(int pointId) const;          // whether something is done at this point
    };

    // Rows without their nodes, and nodes without their row, are logged and left out. False when nobody can walk here.
    bool Init(std::shared_ptr<const DiningNavConfig> tables, const Node* diningRoot);

    bool havePath() const { return !mCandidate.empty(); }
    std::optional<NPCPath> GetPath();                                  // a free one by chance
    // One that leads past a return point near this place in the world. Whose nearest ones are all taken walks one of those out.
    std::optional<NPCPath> GetPathByMinDistance(Vec2 position);
    std::optional<NPCPath> GetPathById(int pathId) const;              // it counts neither as free nor as taken
    std::optional<NPCPath> GenNPCPath(const std::vector<int>& pointIds, int start) const;   // a story's own way
    void FreePath(int pathId);

    int GetExclusivePathId(std::string_view npcName) const;            // 0 when he has none
    const std::vector<std::pair<std::string, int>>& GetExclusive() const { return mExclusive; }
    Node* GetWaypoint(std::string_view name) const;
    Node* GetLayer(std::string_view name) const;
    Node* GetLayer(int pointId) const;

private:
    const Point* FindPoint(int pointId) const;
    const Point* FindPoint(std::string_view name) const;
    std::vector<Point> Resolve(const std::vector<int>& pointIds, int pathId) const;
    std::optional<NPCPath> FindPath(const std::vector<int>& pathIds, int pointId) const;
    std::optional<NPCPath> GetPathByPoint(int pointId, bool& taken);

    std::shared_ptr<const DiningNavConfig> mDinNavCfg;
    std::vector<Point> mWayPoints;                                     // all, in the order of their nodes
    std::map<int, NPCPath> mPaths;
    std::vector<int> mCandidate, mUsePath;                             // free and taken ones
    std::vector<std::pair<std::string, int>> mExclusive;               // who has a path of his own
};
