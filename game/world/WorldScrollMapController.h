// The world map's view: it scrolls over the restaurants, while the sky stays.
#pragma once

#include "engine/motion/Tween.h"
#include "game/ui/windows/UIWindow.h"
#include "views/WorldScrollMapView.h"

class WorldScrollMapController : public WindowOf<WorldScrollMapView> {
public:
    static WorldScrollMapController* Open();                // null when it cannot be made

    // Positions are parts of the way: 0 is the first restaurant, 1 the last one.
    void JumpTo(float position);
    void GlideTo(float position, float seconds = 0.5f);     // nothing can be tapped meanwhile
    void ScrollTo(const Node& target, bool glide);          // it comes to stand a little left of the middle
    float GetHorizontalPosition() const;
    float GetWidth() const;                                 // of all that there is to see

    Node& Sky() const { return *view.SkyTransform; }        // behind what scrolls, in it, and before it
    Node& Content() const { return *view.MapLevelScrollRectContent; }
    Node& Front() const { return *view.FrontTransform; }

private:
    void PrivateAwake() override;

    Tween gliding;
};
