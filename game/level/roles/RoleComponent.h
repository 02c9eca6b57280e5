// Somebody who works in the kitchen: the chef or a helper. They walk along the points behind the counter to each place they were sent
// to, in order, and do the task there.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

class BaseComponent;
class Figure;

class RoleComponent : public Component {
public:
    // -- Where they can go. The zone's points "0", "1" ... form a ring, which is open where a number is missing. The first child of each
    //    point names the one of `seats` that becomes the figure's parent there, so that the figure is drawn among that seat's neighbours.
    void InitMoveZone(Node& moveZone, const std::map<std::string, Node*>& seats);
    void AddZonePointOfArea(const std::string& areaName, int point);     // the place can be reached from there
    bool CanReach(const BaseComponent& place) const;
    std::vector<int> FindPath(int start, int end) const;             // both included; empty when there is no way
    void ResetPosition() { SetPosition(1); }
    void SetPosition(int point);                     // without walking
    int CurIndex() const { return curIndex; }        // the current point

    // -- Tasks
    virtual void AddTask(BaseComponent& place, std::function<void()> reached = {});
    virtual bool IsIdle() const { return !IsWork(); }
    bool IsWork() const { return current || !tasks.empty(); }
    virtual void Reset();                            // drops all tasks; stands with empty hands
    void Tick(float seconds);
    virtual void Pause();
    virtual void Resume();
    void SetSpeedScale(float scale);                 // above 1 they run; until Reset

    // -- The figure. An action looks different with one or two foods in the hands.
    void SetSkeletonFigure(Figure* figure);
    void PlayAction(const std::string& action, int handCount);       // loops from now on, between other actions
    // `done` runs once: at the end, or when another action replaces this one; at once if it can't be played.
    void PlayActionOnce(const std::string& action, int handCount, std::function<void()> done = {}) {
        PlayActionTimes(1, action, handCount, std::move(done));
    }
    virtual void PlayActionTimes(int times, const std::string& action, int handCount, std::function<void()> done = {});   // 0: without end

    Ref<Figure> SkeletonFigure;                      // null until dressed
    Ref<BaseComponent> CurComponent;                 // the last place reached
    int CurHandCount = 0;                            // number of foods carried

protected:
    struct Task {
        Ref<BaseComponent> place;
        std::function<void()> callback;
    };
    // Called when the place is reached, or the task is dropped.
    virtual void HandleTask(Task task, bool reached);
    virtual void AdjustHands() {}
    virtual void RefreshHands() {}
    Node* Model() const;                             // the node that is mirrored while the figure faces right
    std::vector<int> FindWay(const BaseComponent& place) const;      // the shortest; empty when there is none
    void GoTo(int point);                            // does the current task there, or the last one once more
    bool FacesRight() const;

    std::string curAction = "idle";                  // loops between other actions
    std::string restAction = "idle";                 // loops when there is nothing to do
    bool isForceLeft = true;                         // faces left when idle

    std::optional<Task> current;
    struct Point {
        Ref<Node> place, seat;
    };
    std::vector<Point> points;
    std::deque<int> path;                            // points still to be reached
    int curIndex = 0;

private:
    void TickOnce(float seconds);
    bool BeginTask();
    void Arrive();
    void BeginLeg();
    bool Walk(float seconds);                        // true when the next point is reached
    void SnapToPoint();                              // moves exactly to the current point
    void Turn(bool right);

    std::deque<Task> tasks;
    std::map<std::string, std::vector<int>, std::less<>> area2PointsDict;
    bool walking = false;                            // to the first point of the path
    Vec2 position, target;
    float speed = 0;
    std::string moveAction = "walk";
    int actionNumber = 0;                            // number of the current action
    bool looping = false;
};
