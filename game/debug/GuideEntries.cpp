// Guides and the story: shows them again, or never again.
#include "game/debug/DebugMenu.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/story/PlotManager.h"
#include "game/save/StorageCook.h"

using DebugMenu::Tell;

static const DebugArea guides("Guides", {
    {"Stop all guides", [] { GameGuideManager::Instance().BlockAllGuide(); WorldGuideManager::Instance().StopAllGuide(); }},
    {"Allow guides again", [] { GameGuideManager::Instance().Reopen(); WorldGuideManager::Instance().Reopen(); }},
    {"Show the lobby's guides again", [] { PlayerSave().GuiderStepArray.Clear(); Tell("OK"); }},
    {"Show all guides again", [] { PlayerSave().GuiderStepArray.Clear(); PlayerSave().GameGuideData.Clear(); Tell("OK"); }},
    {"Guides in levels", "0 once, 1 always, 2 never", [](int mode) {
         if (mode < 0 || mode > 2) return Tell("This must be 0, 1 or 2");
         GameGuideManager::Instance().SetGameGuideActionType(static_cast<GameGuideActionType>(mode));
     }},
    {"Show the story again", [] { PlayerSave().PlotData.Id.Clear(); Tell("OK"); }},
    {"Play a scene", "which", [](int scene) { DebugMenu::Close(); PlotManager::Instance().StartStory(scene); }},
    {"Skip all scenes", [] { PlotManager::Instance().DebugSkipAll = true; }},
});
