#pragma once

#include "game/ui/windows/UIWindow.h"

// The curtain before the first film.
class CurtainUIController : public UIWindow {};
