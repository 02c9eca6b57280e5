// The transition between scenes, the loading screen included: a round hole that closes around what the player tapped and opens around
// the chef, or in the middle if he is not there. SceneFsm closes and opens it.
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

class SceneWipe : public Component {
public:
    void Close();                                    // around the last tap; until it opens nothing else can be tapped
    void Close(Vec2 pixel);
    void Open(Vec2 pixel);
    bool IsClosed() const { return part >= 1; }
    float ClosedFor() const { return closedFor; }    // seconds since it closed or the scene changed
    void SceneChanged() { closedFor = 0; }
    // To hide a big change within a scene: Close(), co_await SceneWipe::Closed(). It opens by itself soon after.
    static Wait Closed();
    static Wait Opening();                           // until something can be seen
    static Wait Opened();
    static bool IsOpen();                            // it covers nothing

private:
    void Step() override;
    void StartMoving(float direction, Vec2 pixel);
    void Draw();

    float part = 0;                                  // 0 is open, 1 closed
    float direction = 0;
    float closedFor = 0;
    Vec2 place;                                      // where the hole is, in this node's space
};
