// Values about a try of a level that must outlive the level's own objects.
#pragma once

#include "engine/core/Manager.h"

class GameStaticMemberManager : public Manager<GameStaticMemberManager> {
public:
    int SecondChanceBoostTime = 0;                   // further chances taken in this try after a broken rule
    bool IsRetryUINow = false;                       // the window before a level is open for a retry
    std::string DebugFoodId;                         // foods that all guests order, "1001,1002"; empty = their own
};
