// The round hole through which the player leaves a scene and sees the next one, the loading screen between them included: it closes on
// what he has tapped and opens on the chef. Who changes the scene also says when it opens (SceneFsm).
#pragma once

#include "engine/core/Component.h"
#include "engine/core/Geometry.h"

class SceneWipe : public Component {
public:
    void Close();                                    // around the last tap; until it opens nothing else can be tapped
    void Close(Vec2 pixel);
    void Open(Vec2 pixel);
    bool IsClosed() const { return part >= 1; }
    float ClosedFor() const { return closedFor; }    // seconds; over the scene that lies behind it
    void SceneChanged() { closedFor = 0; }
    // For what changes altogether within a scene: co_await SceneWipe::Closed(); it opens by itself soon after.
    static Wait Closed();
    static Wait Opened();

private:
    void Step() override;
    void Turn(float direction, Vec2 pixel);
    void Draw();

    float part = 0;                                  // 0 is open, 1 closed
    float direction = 0;
    float closedFor = 0;
    Vec2 place;                                      // where the hole is, in this node's space
};
