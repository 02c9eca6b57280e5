// The shop for better food, stoves and furniture of a restaurant.
#pragma once

#include "game/ui/windows/UIWindow.h"

class NewUpGradeUIController : public UIWindow {
public:
    static NewUpGradeUIController* Open();
    static bool Stands() { return WindowRegistry::Find("Common/NewUpGradeUI"); }   // until then no button leads to it
};
