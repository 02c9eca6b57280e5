#include "game/ui/windows/HidesScene.h"

#include "engine/core/PerRun.h"

COMPONENT(HidesScene)

static PerRun<int> walls;

bool HidesScene::Any() { return *walls > 0; }
void HidesScene::OnEnabled() { ++*walls; }
void HidesScene::OnDisabled() { --*walls; }
