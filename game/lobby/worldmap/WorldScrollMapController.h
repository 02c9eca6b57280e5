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
    void GlideTo(float position, float seconds = 0.5f);     // blocks taps for a second
    void ScrollTo(const Node& target, bool glide);          // `target` ends up a little left of the middle
    float GetHorizontalPosition() const;
    float GetWidth() const;                                 // of the whole map

    Node& Sky() const { return *view.SkyTransform; }        // these three lie behind, in and in front of what scrolls
    Node& Content() const { return *view.MapLevelScrollRectContent; }
    Node& Front() const { return *view.FrontTransform; }

private:
    void PrivateAwake() override;

    Tween gliding;
};
