#include "game/boot/SceneFsm.h"

SceneType SceneFsm::GetCurrSceneType() const { return SceneType::Game; }
