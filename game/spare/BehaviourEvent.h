// Signals that tell other code what happens to a node:
//
//     Keep(list.GetOrAdd<BehaviourEvent>().OnMoveEnd.Add([this] { LoadWhatIsSeen(); }));
//
// For taps and drags, see PointerTriggers.
#pragma once

#include "engine/core/Node.h"

class BehaviourEvent : public Component {
public:
    Signal<> OnDisable, OnParentChanged, OnChildrenChanged, OnResized;
    Signal<> OnMoveBegin, OnMove, OnMoveEnd;      // OnMove: in each frame in which the node has moved

private:
    void Started() override { lastPos = Owner().Local(); }
    void Step() override;
    void OnDisabled() override { OnDisable(); }
    void ParentChanged() override { OnParentChanged(); }
    void ChildrenChanged() override { OnChildrenChanged(); }
    void Resized() override { OnResized(); }

    Vec2 lastPos;                                 // updated only on a noticeable move, so a slow drift is noticed, too
    bool isMoving = false;
};
