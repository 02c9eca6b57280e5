/*
 * Walks a figure along a ring of points and does its queued tasks one after another. Tick cuts the
 * time into small steps, in which BeginTask picks a task and its way, BeginLeg and Walk lead from
 * point to point, and Arrive passes the task to HandleTask. A current task with an empty path
 * counts as arrived. The points and the areas must be set up first, since without them no place
 * can be reached. The animation has one looping action, to which it returns after those that play
 * a limited number of times.
 */
#include "game/level/roles/RoleComponent.h"

#include "engine/core/Log.h"
#include "engine/core/Node.h"
#include "engine/motion/Figure.h"
#include "game/config/GameConfigManager.h"
#include "game/core/TextUtils.h"
#include "game/level/kitchen/BaseComponent.h"

static constexpr float near = 5;       // a point counts as reached from this many units away

// ---- Paths

void RoleComponent::InitMoveZone(Node& moveZone, const std::map<std::string, Node*>& seats) {
    points.clear();
    for (Node* child : moveZone.Children()) {
        std::optional<int> number = ParseNumber<int>(child->Name());
        if (!number || *number < 0) continue;
        // Children may come in any order, and missing numbers leave empty points: "0", "1" and "3"
        // give four points, of which 2 has no place, and FindPath doesn't cross it.
        if (points.size() <= static_cast<size_t>(*number)) points.resize(*number + 1);
        Node* name = child->Child(0);
        auto seat = name ? seats.find(name->Name()) : seats.end();
        points[*number] = {child, seat == seats.end() ? nullptr : seat->second};
    }
}

void RoleComponent::AddZonePointOfArea(const std::string& areaName, int point) { area2PointsDict[areaName].push_back(point); }

bool RoleComponent::CanReach(const BaseComponent& place) const { return area2PointsDict.contains(place.Owner().Name()); }

std::vector<int> RoleComponent::FindPath(int start, int end) const {
    int count = static_cast<int>(points.size());
    if (start < 0 || end < 0 || start >= count || end >= count) return {};
    // Follows the ring in one direction and gives up at the first empty point. Adding `count`
    // keeps the index from becoming negative: with 6 points, a step back from 0 gives (0 - 1 + 6)
    // % 6 = 5.
    auto way = [&](int step) {
        std::vector<int> found;
        for (int at = start;; at = (at + step + count) % count) {
            if (!points[at].place) return std::vector<int>();
            found.push_back(at);
            if (at == end) return found;
        }
    };
    std::vector<int> forward = way(1), backward = way(-1);
    // The way with fewer points wins, whatever its length in units. With 6 points, 1 to 5 is five
    // points forward but three backward (1, 0, 5). On a tie it goes backward.
    return !forward.empty() && (backward.empty() || forward.size() < backward.size()) ? forward : backward;
}

void RoleComponent::SetPosition(int point) {
    if (point < 0 || point >= static_cast<int>(points.size()) || !points[point].place) return;
    curIndex = point;
    path.clear();
    walking = false;
    SnapToPoint();
}

void RoleComponent::SnapToPoint() {
    const Point& point = points[curIndex];
    if (point.seat) Owner().SetParent(point.seat.Get(), true);
    position = point.place->Local();
    Owner().SetLocal(position);
}

// Counts from the last point reached, even if the figure is already between two points. Of equally
// short ways, the one to the point added first is kept.
std::vector<int> RoleComponent::FindWay(const BaseComponent& place) const {
    std::vector<int> shortest;
    if (auto found = area2PointsDict.find(place.Owner().Name()); found != area2PointsDict.end())
        for (int point : found->second) {
            std::vector<int> way = FindPath(curIndex, point);
            if (!way.empty() && (shortest.empty() || way.size() < shortest.size())) shortest = std::move(way);
        }
    return shortest;
}

void RoleComponent::GoTo(int point) {
    std::vector<int> way = FindPath(curIndex, point);
    if (way.empty()) return;
    if (!current) current = Task{CurComponent, {}};
    // If the figure is already heading for the second point of the new way, the first is left out,
    // or it would turn back. On the leg from 2 to 3, the way 2, 3, 4 becomes 3, 4.
    bool onTheWay = !path.empty() && way.size() > 1 && way[1] == path.front();
    path.assign(way.begin() + onTheWay, way.end());
    walking = false;
}

// ---- Tasks

void RoleComponent::AddTask(BaseComponent& place, std::function<void()> reached) { tasks.push_back({place, std::move(reached)}); }

void RoleComponent::HandleTask(Task task, bool reached) {
    if (reached && task.callback) task.callback();
}

void RoleComponent::Reset() {
    // The queue and the current task are emptied before the handlers run, so a handler that adds a
    // task doesn't change the list that is being gone through.
    std::deque<Task> left = std::exchange(tasks, {});
    if (current) left.push_front(std::move(*std::exchange(current, std::nullopt)));
    for (Task& task : left) HandleTask(std::move(task), false);
    path.clear();
    walking = false;
    PlayAction(restAction, 0);
    RefreshHands();
    SetSpeedScale(1);
}

// The new speed counts from the next step, the new animation from the next leg. Until this or
// Reset has been called the speed is 0.
void RoleComponent::SetSpeedScale(float scale) {
    speed = static_cast<float>(GameConfigManager::Instance().GlobalConfig.PlayerMoveSpeed) * scale;
    moveAction = scale > 1 ? "run" : "walk";
}

// Freezes only the animation. Tick would still move the figure, and PlayActionTimes sets the speed
// back to 1.
void RoleComponent::Pause() {
    if (SkeletonFigure) SkeletonFigure->SetSpeed(0);
}

void RoleComponent::Resume() {
    if (SkeletonFigure) SkeletonFigure->SetSpeed(1);
}

// In small steps, so that walking doesn't depend on the frame rate.
void RoleComponent::Tick(float seconds) {
    constexpr float step = 0.02f;
    // 0.05 seconds become steps of 0.02, 0.02 and 0.01. After a long hitch at most one second is
    // made up for.
    for (seconds = std::min(seconds, 1.0f); seconds > step; seconds -= step) TickOnce(step);
    TickOnce(seconds);
}

// Everything within reach is done in one step. The limit is for a kitchen whose places keep sending the figure round.
void RoleComponent::TickOnce(float seconds) {
    for (int steps = 0; steps < 100; ++steps) {
        if (!current && !BeginTask()) {
            if (IsIdle()) PlayAction(restAction, CurHandCount);
            return;
        }
        if (path.empty()) {
            Arrive();
            continue;
        }
        if (!walking) BeginLeg();
        if (!Walk(seconds)) return;
        curIndex = path.front();
        path.pop_front();
        walking = false;
        if (Node* seat = points[curIndex].seat.Get()) Owner().SetParent(seat, true);
    }
}

bool RoleComponent::BeginTask() {
    while (!tasks.empty()) {
        Task task = std::move(tasks.front());
        tasks.pop_front();
        // The place no longer exists: the task is dropped without a call of HandleTask.
        if (!task.place) continue;
        std::vector<int> way = FindWay(*task.place);
        if (way.empty()) {
            Log::Error("{} cannot reach {}", Owner().Name(), task.place->Owner().Name());
            HandleTask(std::move(task), false);
            continue;
        }
        path.assign(way.begin(), way.end());
        // The way begins with the current point, which is needed only if the figure isn't exactly
        // there, for example after a Reset in the middle of a leg. At the goal itself the path
        // becomes empty, and TickOnce arrives at once.
        if (position == points[curIndex].place->Local()) path.pop_front();
        current = std::move(task);
        return true;
    }
    return false;
}

void RoleComponent::Arrive() {
    SnapToPoint();
    Task task = std::move(*current);
    Ref<BaseComponent> place = task.place;
    // Cleared before HandleTask, which may set a new current task through GoTo; clearing it
    // afterwards would lose that one. CurComponent still holds the previous place during the call.
    current.reset();
    if (place) HandleTask(std::move(task), true);
    CurComponent = place;
}

void RoleComponent::BeginLeg() {
    PlayAction(moveAction, CurHandCount);
    walking = true;
    target = points[path.front()].place->Local();
    Vec2 way = target - position;
    // On a mostly vertical leg the figure keeps the side it faces.
    if (std::abs(way.x) > std::abs(way.y)) Turn(way.x > 0);
    AdjustHands();
}

bool RoleComponent::Walk(float seconds) {
    Vec2 way = target - position;
    float length = way.Length(), step = speed * seconds;
    // The first case also covers a length of 0, which must not be divided by.
    position = length <= step ? target : position + way * (step / length);
    Owner().SetLocal(position);
    // With a step of 6, a point 10 units away leaves 4, less than `near`, and counts as reached.
    // Arrive closes the remaining gap at the end of the path.
    return length - step < near;
}

// ---- The figure

Node* RoleComponent::Model() const { return Owner().Find("Model"); }

bool RoleComponent::FacesRight() const { return Model() && Model()->Mirrored(); }

void RoleComponent::Turn(bool right) {
    if (Node* model = Model()) model->SetMirrored(right);
}

void RoleComponent::SetSkeletonFigure(Figure* figure) {
    SkeletonFigure = figure;
    // Otherwise PlayAction could take the action for one that is already looping, and the new
    // figure would not start it.
    curAction.clear();
}

void RoleComponent::PlayAction(const std::string& action, int handCount) {
    // TickOnce asks for the rest action in each idle step; without this the loop would start from
    // the beginning every time.
    if (looping && action == curAction && handCount == CurHandCount) return;
    curAction = action;
    CurHandCount = handCount;
    PlayActionTimes(0, action, handCount);
}

void RoleComponent::PlayActionTimes(int times, const std::string& action, int handCount, std::function<void()> done) {
    static constexpr const char* prefixes[] = {"", "firsthand", "doublehand"};
    // Lets the callback below tell whether a later action has taken over. It then runs only `done`
    // and leaves the new animation alone.
    int number = ++actionNumber;
    looping = times == 0;
    if (!SkeletonFigure) {
        if (done) done();
        return;
    }
    SkeletonFigure->SetSpeed(1);
    // "idle" with one food becomes "firsthandidle"; more than two foods look like two.
    std::string animation = prefixes[std::clamp(handCount, 0, 2)] + action;
    if (looping) {
        SkeletonFigure->Play(animation, 0, true);
    } else {
        auto ended = [self = Ref<RoleComponent>(*this), number, times, action, handCount, done = std::move(done)]() mutable {
            bool last = !self || self->actionNumber != number;   // the role is gone, or another action has replaced it
            if (!last && times > 1) return self->PlayActionTimes(times - 1, action, handCount, std::move(done));
            // The loop comes back before `done` runs, so an action that `done` starts isn't
            // replaced by it.
            if (!last) self->PlayActionTimes(0, self->curAction, self->CurHandCount);
            if (done) done();
        };
        SkeletonFigure->PlayOnce(animation, std::move(ended));
    }
    if (action == "idle" && isForceLeft) Turn(false);
    AdjustHands();
}
