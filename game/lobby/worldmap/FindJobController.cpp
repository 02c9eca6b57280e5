#include "game/lobby/worldmap/FindJobController.h"

#include "engine/ui/Controls.h"
#include "game/lobby/worldmap/WorldController.h"

WINDOW(FindJobController, "Common/FindJob")

void FindJobController::PrivateAwake() {
    view.FindButtonButton->OnClick([this] {
        Close();
        if (WorldController* map = WorldController::Instance()) map->Run(map->FindExtraJob(-1));
    });
}
