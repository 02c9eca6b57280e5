/*
 * Shows no tip, and adds nothing to the node passed in.
 */
#include "game/ui/windows/TipBoxController.h"

void TipBoxController::ShowTipMsg(const std::string&, Node&, Vec2) {}
