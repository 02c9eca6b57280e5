// How somebody walks through the dining hall: from his path's point to the last one, where he turns, and back to the first, where
// he leaves. On the way in he does at each point what its row says. On a story's path he walks to its end and stays.
#pragma once

#include "game/level/dining/DiningPath.h"

class DiningNPC;

class DiningMotion {
public:
    explicit DiningMotion(DiningNPC& npc) : mNPC(npc) {}
    void SetPath(DiningPath::NPCPath path);
    const DiningPath::NPCPath& Path() const { return mPath; }

    void MoveTo(bool immediate, std::function<void()> done = {});   // to the path's current point
    void GoThrough(const Node& gate, std::function<void()> done);   // before that, from outside the hall
    void Start();                                    // goes on from there
    void ReStart();                                  // of a story's path, also when he has come to its end
    void Stop();                                     // he stays where he is
    void SetSeat(Node* layer);                       // he is drawn there from now on, at the same place
    void Tick(float seconds);

    bool isMoving() const { return walk.has_value(); }

private:
    struct Walk {
        Vec2 from, to;
        float fromSize, toSize;                      // he gets smaller as he goes away from the player
        float length, walked = 0;                    // seconds
        std::function<void()> done;
    };

    void GoTo(Vec2 place, float size, float length, std::function<void()> done);
    void Stroll(Vec2 place, float size, float atLeast, std::function<void()> done);
    Vec2 PlaceAt(const DiningPath::Point& point) const;   // in the frame of his own node
    Vec2 Aside() const;
    void Next();
    void Arrive(int index);
    void EndPlot();
    void BeginAction(int actionId);
    void Act();
    void ShowFood(int actionId, bool shown);
    void TriggerEvent(const DiningPath::Point& point, bool actionPoint);
    void PassDoor();

    DiningNPC& mNPC;
    DiningPath::NPCPath mPath;
    int mCurIdx = -1;                                // the point that he stands at or leaves
    bool mReverse = false, started = false;
    std::optional<Walk> walk;
    std::vector<const NPCplayerConfig*> mUsePlayer;  // what he still does here, the last one first
    int position = 0;                                // the waypoint at which he acts
    int deed = 0;                                    // counts what he does, so that the end of an earlier one is not this one's
};
