// Put on the shade that dims the scene behind a window. However many windows are open, the player sees only the front one: those
// below it fade out until it closes, and the scene stays as dark as behind a single shade. The front shade fades in as fast as
// those below it fade out, and at once takes over the darkness that another one leaves. After the last window the scene stays dark
// until that one is gone, and then brightens gently, so that nothing flashes if the next window opens right away.
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

class BGComment : public Component {
public:
    void Leave();                       // its window is closing: the shade of the window below takes over, if there is one
    void StayCovered();                 // its window is done: once another one has covered it, it doesn't return before it closes
    static void StayDark();             // something else that was as dark vanishes: a shade that opens in this frame begins dark
    static void UpdateAll();            // finds the front window again; call it after a window has changed its layer
    static bool IsDark() { return Front(); }   // whether the scene lies behind a shade that stays

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void Show(float part);
    void SetCovered(bool now);          // fades out the rest of the shade's window, or back in
    static BGComment* Front();          // null if none is open

    bool leaving = false, covered = false, staysCovered = false;
    float share = 0;                    // of the darkness, 0 to 1; together all shades make 1
    Tween fading;
};
