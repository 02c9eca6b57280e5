// Which scene the player is in, and the way from one to the next.
#pragma once

#include "engine/core/Manager.h"

enum class SceneType { None, Loading, World, UpgradeShop, Game, Login, Activity };

class SceneFsm : public Manager<SceneFsm> {
public:
    SceneType GetCurrSceneType() const;
};
