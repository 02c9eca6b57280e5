// Tells code elsewhere what happens to a node:
//
//     Keep(list.GetOrAdd<BehaviourEvent>().OnMoveEnd.Add([this] { LoadWhatIsSeen(); }));
//
// Pointers have PointerTriggers for that.
#pragma once

#include "engine/core/Node.h"

class BehaviourEvent : public Component {
public:
    Signal<> OnDisable, OnParentChanged, OnChildrenChanged, OnResized;
    Signal<> OnMoveBegin, OnMove, OnMoveEnd;      // OnMove: each frame in which it has moved

private:
    void Started() override { lastPos = Owner().Local(); }
    void Step() override;
    void OnDisabled() override { OnDisable(); }
    void ParentChanged() override { OnParentChanged(); }
    void ChildrenChanged() override { OnChildrenChanged(); }
    void Resized() override { OnResized(); }

    Vec2 lastPos;                                 // where it last rested, so a slow drift is noticed too
    bool isMoving = false;
};
