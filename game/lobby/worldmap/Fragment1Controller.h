// Opens for a key box that can't be opened yet: shows how many keys there are, and the way to the next one.
#pragma once

#include "game/lobby/worldmap/KeyBoxController.h"
#include "game/ui/windows/UIWindow.h"
#include "views/Fragment1View.h"

class Fragment1Controller : public WindowOf<Fragment1View> {
public:
    static constexpr const char* Path = "Common/Fragment1";
    static Fragment1Controller* Open(const KeyBoxModel& box);

private:
    void Init(const KeyBoxModel& box);
};
