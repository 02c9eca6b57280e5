// Lessons and the story: shows them again, or never again.
#include "game/debug/DebugMenu.h"
#include "game/guide/story/PlotManager.h"
#include "game/guide/tutorial/GameGuideManager.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageCook.h"

using DebugMenu::Tell;

static const DebugArea guides("Guides", {
    {"No lessons any more", [] { GameGuideManager::Instance().BlockAllGuide(); WorldGuideManager::Instance().StopAllGuide(); }},
    {"Lessons again", [] { GameGuideManager::Instance().Reopen(); WorldGuideManager::Instance().Reopen(); }},
    {"Forget the lobby's lessons", [] { PlayerSave().GuiderStepArray.Clear(); Tell("OK"); }},
    {"Forget all lessons", [] { PlayerSave().GuiderStepArray.Clear(); PlayerSave().GameGuideData.Clear(); Tell("OK"); }},
    {"In levels", "0 once, 1 again and again, 2 none", [](int mode) {
         if (mode < 0 || mode > 2) return Tell("This must be 0, 1 or 2");
         GameGuideManager::Instance().SetGameGuideActionType(static_cast<GameGuideActionType>(mode));
     }},
    {"Forget the story", [] { PlayerSave().PlotData.Id.Clear(); Tell("OK"); }},
    {"Tell a scene", "which", [](int scene) { DebugMenu::Close(); PlotManager::Instance().StartStory(scene); }},
    {"No scenes any more", [] { PlotManager::Instance().DebugSkipAll = true; }},
});
