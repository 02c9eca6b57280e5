#pragma once

#include "game/ui/windows/UIWindow.h"

// A curtain that covers the screen while the first film is prepared.
class CurtainUIController : public UIWindow {};
