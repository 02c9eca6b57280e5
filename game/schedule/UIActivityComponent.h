// A part of another window that belongs to an activity, such as an album's button to its season. It shows as long as the activity does,
// appears and disappears with a motion and a sound, and ignores taps while it moves.
#pragma once

#include "engine/motion/Tween.h"

class ActivityEntity;

class UIActivityComponent : public Component {
public:
    static void AttachTo(Node& part, const ActivityEntity* activity);   // hides the part if `activity` is null or isn't shown
    void ShowHide(bool show, bool sound = true);

private:
    void Created() override;

    const ActivityEntity* activity = nullptr;
    bool shown = true;
    Tween motion;
};
