/*
 * Gives the canvases that GetAllBelow finds the order 8000 in PrivateAwake.
 */
#include "game/spare/FlyMainController.h"

#include "engine/draw/Canvas.h"

WINDOW(FlyMainController, "Common/FlyMain")

void FlyMainController::PrivateAwake() {
    for (Canvas* canvas : Owner().GetAllBelow<Canvas>()) canvas->SetOrder(8000);
}
