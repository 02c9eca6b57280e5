#include "game/boot/CurtainUIController.h"

WINDOW(CurtainUIController, "Common/CurtainUI")
