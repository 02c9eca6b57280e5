// Opens for a level with all its stars, and offers the way to one that can still be played.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/FindJobView.h"

class FindJobController : public WindowOf<FindJobView> {
private:
    void PrivateAwake() override;
};
