// On what dims the scene behind a window. However many of them are open, the player sees one: what lies below another window
// fades away until that one goes, and the scene is as dark as behind one. The shade of the front window comes as fast as those
// below it go, and takes over at once from one that vanishes.
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"

class BGComment : public Component {
public:
    void Leave();                       // its window is on its way out: the scene brightens, or the window below dims it

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void Show(float part);
    void Cover(bool now);               // the window that it belongs to
    static void Settle();

    bool leaving = false, covered = false;
    float share = 0;                    // of the darkness; those of all shades are 1 together
    Tween fading;
};
