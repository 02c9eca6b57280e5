// How a guest walks through the dining hall: from the path's current point to its last, back to its first, and out. On the way in they
// perform the actions of each point. On a story's path they walk to its end and stay there.
#pragma once

#include "game/restaurant/dining/DiningPath.h"

class DiningNPC;

class DiningMotion {
public:
    explicit DiningMotion(DiningNPC& npc) : npc(npc) {}
    void SetPath(DiningPath::NPCPath path);
    const DiningPath::NPCPath& Path() const { return currentPath; }

    void MoveTo(bool immediate, std::function<void()> done = {});   // to the path's current point
    void GoThrough(const Node& gate, std::function<void()> done);   // walks to the gate where guests enter the hall; call MoveTo next
    void Start();                                    // walks on from the path's current point
    void ReStart();                                  // only on a story's path, even after its end
    void Stop();                                     // the guest stays where they are; their food is cleared away
    void SetSeat(Node* layer);                       // draws the guest in `layer` from now on, at the same place
    void Tick(float seconds);

    bool isMoving() const { return walk.has_value(); }

private:
    struct Walk {
        Vec2 from, to;
        float fromSize, toSize;                      // the figure gets smaller with distance from the viewer
        float length, walked = 0;                    // seconds
        std::function<void()> done;
    };

    void GoTo(Vec2 place, float size, float length, std::function<void()> done);
    void Stroll(Vec2 place, float size, float atLeast, std::function<void()> done);
    Vec2 PlaceAt(const DiningPath::Point& point) const;   // in the space of the figure's parent
    Vec2 SideOffset() const;
    void Next();
    void Arrive(int index);
    void EndPlot();
    void BeginAction(int actionId);
    void Act();
    void ShowFood(int actionId, bool shown);
    void TriggerEvent(const DiningPath::Point& point, bool actionPoint);
    void FadeAtDoor();

    DiningNPC& npc;
    DiningPath::NPCPath currentPath;
    int curIdx = -1;                                 // the point where the guest is, or which they last left
    bool reverse = false, started = false;
    std::optional<Walk> walk;
    std::vector<const NPCplayerConfig*> actions;     // actions still to perform at this point, last one first
    int waypointId = 0;                              // the waypoint where the current action takes place
    int foodOf = 0;                                  // the action whose food is on the table; 0 = none
    int actionNumber = 0;                            // number of the current action, so that the end of an earlier one is ignored
};
