/*
 * Opens the demo kitchen as the game scene. Leaving it shows the loading screen and clears all
 * windows, while pausing and speed changes have no effect and the ratio stays 1.
 */
#include "game/level/session/SceneFsmGame.h"

#include "engine/ui/Template.h"
#include "game/demo/DemoKitchen.h"
#include "game/ui/windows/UIManager.h"

// The demo kitchen stands for all restaurants, so there is nothing to prepare.
SceneFsmGame::SceneFsmGame() {
    // Checks UI/Map1/map1 and UI/Map99/map99, and adds a bare map node only where the template is
    // absent, so one already registered is kept.
    for (int map : {1, 99})
        if (std::string path = fmt::format("UI/Map{0}/map{0}", map); !Templates::Instance().Has(path)) Templates::Instance().Add(path, "<node name='map'/>");
}

void SceneFsmGame::Enter(SceneParm) { DemoKitchen::Open(); }

void SceneFsmGame::Exit() {
    UIManager::Instance().ShowLoading();
    UIManager::Instance().ClearAllWindows();
}

void SceneFsmGame::Pause() {}

void SceneFsmGame::Resume() {}

void SceneFsmGame::SetSpeedRatio(float) {}

float SceneFsmGame::GetSpeedRatio() const { return 1; }
