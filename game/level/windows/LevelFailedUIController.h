// Follows when the player gives up in MoreguestController. Its buttons lead out of the restaurant: to the world map, or to the scene of the
// shop.
#pragma once

#include "game/level/windows/LevelFailedUINewController.h"

class LevelFailedUIController : public LevelFailedUINewController {
public:
    static LevelFailedUIController* Open(LevelCollection& level);
    void Close() override;

private:
    void ClickOnUpdate() override;
    void StartUpgradeGuide() override;
};
