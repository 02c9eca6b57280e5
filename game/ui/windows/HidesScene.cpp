#include "game/ui/windows/HidesScene.h"

#include "engine/core/PerRun.h"

COMPONENT(HidesScene)

static int& Count() {
    static PerRun<int> count;
    return *count;
}

bool HidesScene::Any() { return Count() > 0; }
void HidesScene::OnEnabled() { ++Count(); }
void HidesScene::OnDisabled() { --Count(); }
