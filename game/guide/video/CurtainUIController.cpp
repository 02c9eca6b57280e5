/*
 * Ties the curtain's window class to its layout path, Common/CurtainUI.
 */
#include "game/guide/video/CurtainUIController.h"

WINDOW(CurtainUIController, "Common/CurtainUI")
