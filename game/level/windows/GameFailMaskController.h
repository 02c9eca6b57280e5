// Shows what has lost a level: everything else is darkened, and a card gives the reason. It closes on a tap, or after some seconds.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/LevelFailedMaskUIView.h"

class LevelCollection;
class OvalMask;

class GameFailMaskController : public WindowOf<LevelFailedMaskUIView> {
public:
    static constexpr const char* Path = "Common/LevelFailedMaskUI";
    // `done` runs once, however the window closes.
    static GameFailMaskController* Open(LevelCollection& level, std::function<void()> done);
    void Close() override;

private:
    // Places are in the world.
    struct Cause {
        Vec2 at, halfSize;                           // what is left bright; `halfSize` in canvas units
        Vec2 sign;                                   // the HUD's sign for it, where the card flies in from
    };
    void PrivateAwake() override;
    void Step() override;                            // the hole closes
    void Init(LevelCollection& level);
    static Cause FindCause(const LevelCollection& level);
    void FillCard(const LevelCollection& level);
    Routine Play(Cause cause);

    Ref<OvalMask> hole;
    Vec2 center, halfSize, velocity;
};
