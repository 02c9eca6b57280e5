// Somebody who works in the kitchen: he walks along the points behind the counter to each place that he was sent to, one after
// the other, and does there what was asked of him.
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
    // -- Where the cook can go. The points "0", "1" ... of the zone are a ring; the first child of each names the seat among whose
    //    neighbours he is drawn there.
    void InitMoveZone(Node& moveZone, const std::map<std::string, Node*>& seats);
    void AddZonePointOfArea(const std::string& areaName, int point);     // from there he reaches that place
    bool CanReach(const BaseComponent& place) const;
    std::vector<int> FindPath(int start, int end) const;             // both included; empty when there is no way
    void ResetPosition() { SetPosition(1); }
    void SetPosition(int point);                     // at once
    int CurIndex() const { return curIndex; }        // the point where he is

    // -- His work
    virtual void AddTask(BaseComponent& place, std::function<void()> reached = {});
    virtual bool IsIdle() const { return !IsWork(); }
    bool IsWork() const { return current || !tasks.empty(); }
    virtual void Reset();                            // gives everything up and stands with empty hands
    void Tick(float seconds);
    virtual void Pause();
    virtual void Resume();
    void SetSpeedScale(float scale);                 // above 1 he runs

    // -- His figure. An action looks different with one or two foods in his hands.
    void SetSkeletonFigure(Figure* figure);
    void PlayAction(const std::string& action, int handCount);       // from now on, whenever he does nothing else
    // `done` runs once: at the end, or when another action takes its place; at once when he cannot do it.
    void PlayActionOnce(const std::string& action, int handCount, std::function<void()> done = {}) {
        PlayActionTimes(1, action, handCount, std::move(done));
    }
    virtual void PlayActionTimes(int times, const std::string& action, int handCount, std::function<void()> done = {});   // 0: without end

    Ref<Figure> SkeletonFigure;                      // none until he is dressed
    Ref<BaseComponent> CurComponent;                 // where he was last
    int CurHandCount = 0;                            // foods that he carries

protected:
    struct Task {
        Ref<BaseComponent> place;
        std::function<void()> callback;
    };
    // He is there, or gives it up.
    virtual void HandleTask(Task task, bool reached);
    virtual void AdjustHands() {}
    virtual void RefreshHands() {}
    Node* Model() const;                             // turned to where he looks
    Vec2 Position() const { return position; }       // on his way
    bool Turned() const;                                             // to the right

    std::string CurAction = "idle";                  // what he does between others
    std::string resting = "idle";                    // and when there is nothing to do
    bool IsForceLeft = true;                         // he looks to the left when he stands

private:
    void TickOnce(float seconds);
    bool BeginTask();
    void Arrive();
    void BeginLeg();
    bool Walk(float seconds);                        // true when the next point is reached
    void Place();                                    // exactly at the point where he is
    void Turn(bool right);

    std::deque<Task> tasks;
    std::optional<Task> current;
    std::map<std::string, std::vector<int>, std::less<>> Area2PointsDict;
    struct Point {
        Ref<Node> place, seat;
    };
    std::vector<Point> points;
    std::deque<int> path;                            // still to be reached
    int curIndex = 0;
    bool walking = false;                            // to the first point of the path
    Vec2 position, target;
    float speed = 0;
    std::string moveAction = "walk";
    int playing = 0;                                 // the number of the action that he does
    bool looping = false;
};
