// Follows when the player gives up in MoreguestController. Except for the retry, its buttons lead out of the restaurant: to the world map,
// or to the scene where upgrades are sold.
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
