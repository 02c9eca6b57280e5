/*
 * Turns the tables of a dining hall into waypoints and paths, and hands the paths out to guests.
 * Init resolves the point ids of each path to nodes and sorts the path ids into candidate, for
 * free ones, or exclusive, for those tied to a guest's name. GetPath and GetPathByMinDistance move
 * an id from candidate to usePath, and FreePath moves it back. Callers receive copies of a path,
 * so changes to curIdx or reverse stay with one guest. Init has to come first, as the lookups find
 * nothing before it.
 */
#include "game/restaurant/dining/DiningPath.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"

#include <limits>

// A path made by GenNPCPath has no cfg, so the answer for it is false at every point.
bool DiningPath::NPCPath::NeedPlayer(int pointId) const {
    return cfg && std::ranges::find(cfg->playerMoveSet, pointId) != cfg->playerMoveSet.end();
}

bool DiningPath::Init(std::shared_ptr<const DiningNavConfig> tables, const Node* diningRoot) {
    // Points and paths hold bare pointers to rows of these tables; the shared pointer kept here,
    // and in each path, keeps those rows alive.
    dinNavCfg = std::move(tables);
    const Node* places = diningRoot ? diningRoot->Find("NPCMoveSeat") : nullptr;
    if (!dinNavCfg || !places) {
        Log::Error("the dining hall has no waypoints: its tables or its node NPCMoveSeat are missing");
        return false;
    }
    for (Node* place : places->Children()) {
        const NPCmoveHungConfig* row = dinNavCfg->GetHungCfgByName(place->Name());
        // The layer is searched from the hall's root, not below the waypoint, whose first child
        // only supplies the name.
        Node* layer = place->Child(0) ? diningRoot->Find(place->Child(0)->Name()) : nullptr;
        if (row && layer) wayPoints.push_back({row, place, layer});
        else Log::Error("the waypoint {} has no {}", place->Name(), row ? "layer" : "row in npcmovehungconfig");
    }
    for (const NPCMoveConfig& row : dinNavCfg->npcmoveconfig) {
        NPCPath path{.pathId = row.ID, .cfg = &row, .points = Resolve(row.moveSet, row.ID), .tables = dinNavCfg};
        // A path that lost some of its points is kept with the rest; one without a single point is
        // dropped, so a stored path has at least one.
        if (path.points.empty()) continue;
        paths[row.ID] = std::move(path);
        if (row.SpeciallyNPC.empty()) candidate.push_back(row.ID);
        else exclusive.emplace_back(row.SpeciallyNPC, row.ID);
    }
    return !paths.empty();
}

std::vector<DiningPath::Point> DiningPath::Resolve(const std::vector<int>& pointIds, int pathId) const {
    std::vector<Point> points;
    for (int id : pointIds) {
        if (const Point* point = FindPoint(id)) points.push_back(*point);
        else Log::Error("path {} of the dining hall leads to point {}, which is missing", pathId, id);
    }
    return points;
}

// ---- Points

const DiningPath::Point* DiningPath::FindPoint(int pointId) const {
    const NPCmoveHungConfig* row = dinNavCfg ? dinNavCfg->GetHungCfg(pointId) : nullptr;
    return row ? FindPoint(row->hungName) : nullptr;
}

const DiningPath::Point* DiningPath::FindPoint(std::string_view name) const {
    auto found = std::ranges::find_if(wayPoints, [&](const Point& point) { return point.cfg->hungName == name; });
    // The result points into wayPoints, so it holds only while that vector doesn't grow. After
    // Init nothing adds to it.
    return found == wayPoints.end() ? nullptr : &*found;
}

Node* DiningPath::GetWaypoint(std::string_view name) const {
    const Point* point = FindPoint(name);
    return point ? point->wayPoint.Get() : nullptr;
}

Node* DiningPath::GetLayer(std::string_view name) const {
    const Point* point = FindPoint(name);
    return point ? point->layer.Get() : nullptr;
}

Node* DiningPath::GetLayer(int pointId) const {
    const Point* point = FindPoint(pointId);
    return point ? point->layer.Get() : nullptr;
}

// ---- Paths

std::optional<DiningPath::NPCPath> DiningPath::GetPathById(int pathId) const {
    auto found = paths.find(pathId);
    return found == paths.end() ? std::nullopt : std::optional(found->second);
}

std::optional<DiningPath::NPCPath> DiningPath::GenNPCPath(const std::vector<int>& pointIds, int start) const {
    // The -1 serves only the log message in Resolve; the path's own pathId keeps its default.
    NPCPath path{.points = Resolve(pointIds, -1), .curIdx = start, .tables = dinNavCfg};
    return path.points.empty() ? std::nullopt : std::optional(std::move(path));
}

std::optional<DiningPath::NPCPath> DiningPath::GetPath() {
    if (candidate.empty()) return std::nullopt;
    auto drawn = candidate.begin() + Random::Instance().Below(0, static_cast<int>(candidate.size()));
    int id = *drawn;
    // The id moves from one list to the other, so a second guest can't draw it until FreePath
    // returns it.
    candidate.erase(drawn);
    usePath.push_back(id);
    return GetPathById(id);
}

std::optional<DiningPath::NPCPath> DiningPath::FindPath(const std::vector<int>& pathIds, int pointId) const {
    for (int id : pathIds) {
        // at() finds every id, because candidate and usePath hold only ids that Init has put into
        // paths.
        const NPCPath& path = paths.at(id);
        auto found = std::ranges::find_if(path.points, [&](const Point& point) { return point.cfg->ID == pointId; });
        if (found == path.points.end()) continue;
        NPCPath result = path;
        result.curIdx = static_cast<int>(found - path.points.begin());
        return result;
    }
    return std::nullopt;
}

// Looks among the free paths first and takes the one it finds; failing that, it returns one
// already in use. `taken` is also true when there is no path at all, so check the result before
// reading it.
std::optional<DiningPath::NPCPath> DiningPath::GetPathByPoint(int pointId, bool& taken) {
    std::optional<NPCPath> path = FindPath(candidate, pointId);
    taken = !path;
    if (taken) return FindPath(usePath, pointId);
    std::erase(candidate, path->pathId);
    usePath.push_back(path->pathId);
    return path;
}

// The square is enough for comparing distances and saves the root.
static float DistanceSquared(const DiningPath::Point& point, Vec2 position) {
    Vec2 way = point.wayPoint->World() - position;
    return way.x * way.x + way.y * way.y;
}

// Collects return points that beat the best distance so far, then tries them from the nearest
// back. Squared distances of 9, 4, 6 and 1, in node order, leave the points with 9, 4 and 1, tried
// as 1, 4, 9; the 6 is never tried, as it didn't beat the 4.
std::optional<DiningPath::NPCPath> DiningPath::GetPathByMinDistance(Vec2 position) {
    std::vector<int> nearer;                         // each nearer than all before it
    float best = std::numeric_limits<float>::max();
    for (const Point& point : wayPoints) {
        float distance = DistanceSquared(point, position);
        if (point.cfg->backHung != 1 || distance >= best) continue;
        best = distance;
        nearer.push_back(point.cfg->ID);
    }
    std::optional<NPCPath> path;
    bool taken = false;
    int takenOnes = 0;
    constexpr int maxTryCount = 3;
    for (auto id = nearer.rbegin(); id != nearer.rend(); ++id) {
        path = GetPathByPoint(*id, taken);
        if (path && taken) ++takenOnes;
        // A free path ends the search at once; of those in use, the third one found does.
        if (path && (!taken || takenOnes == maxTryCount)) break;
    }
    if (!path) {
        Log::Error("no path of the dining hall passes near {:.0f} {:.0f}", position.x, position.y);
        return std::nullopt;
    }
    // FindPath has set curIdx to the return point. Once a path in use has turned up, the guest
    // starts instead at whichever point of the chosen path is nearest.
    if (takenOnes > 0) {
        auto nearest = std::ranges::min_element(path->points, {}, [&](const Point& point) { return DistanceSquared(point, position); });
        path->curIdx = static_cast<int>(nearest - path->points.begin());
    }
    path->reverse = taken;
    return path;
}

// Paths that belong to one guest never become free.
void DiningPath::FreePath(int pathId) {
    auto path = paths.find(pathId);
    if (path == paths.end() || !path->second.cfg->SpeciallyNPC.empty()) return;
    std::erase(usePath, pathId);
    // Freeing a path twice must not list it twice, or two guests could draw it.
    if (std::ranges::find(candidate, pathId) == candidate.end()) candidate.push_back(pathId);
}

int DiningPath::GetExclusivePathId(std::string_view npcName) const {
    auto found = std::ranges::find(exclusive, npcName, &std::pair<std::string, int>::first);
    // With several paths for one name, the first row in the table wins.
    return found == exclusive.end() ? 0 : found->second;
}
