// A part of another window that belongs to an activity, such as the way there from an album. It is there as long as that lasts, comes
// and goes with a motion and a sound, and answers no tap meanwhile.
#pragma once

#include "engine/motion/Tween.h"

class ActivityEntity;

class UIActivityComponent : public Component {
public:
    static void On(Node& part, const ActivityEntity* activity);   // hides the part when there is none, or it is over
    void ShowHide(bool show, bool sound = true);

private:
    void Created() override;

    const ActivityEntity* activity = nullptr;
    bool shown = true;
    Tween motion;
};
