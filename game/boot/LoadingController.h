// Leads from one scene to the next while the loading screen is shown: asks for consent, updates the content, reads the tables,
// prepares the target and enters it.
//
// A step begins when the one before it has succeeded. If a step fails, this loading stops there, and a dialog offers another try
// or what can be played without the network.
#pragma once

#include "engine/core/Component.h"
#include "game/downloads/DownloadManager.h"
#include "game/scenes/SceneParms.h"
#include "game/world/MapDownloadMgr.h"

class LoadingController : public Component {
public:
    void SetThroughParm(SceneParm parm) { target = std::move(parm); }   // the target; call before the first frame

    // Whether the target can be shown without a download. World 1 and restaurant 1 came with the game.
    static bool CanOfflineEnter(const SceneParm& target);

private:
    void Started() override;
    void Step() override;

    Routine Load();
    Routine Prepare();

    Routine AskForConsent();
    Routine PatchVersion();                             // at the first run of a newly installed build
    Routine CheckAppVersion();
    Routine CheckResources();
    Routine Download(std::vector<DownloadManager::InfoRef> downloads);
    Routine Read(MapDownloadMgr::Bundles bundles);
    static void LoadConfig();
    static void RequestServerData();
    Routine PreloadGame(EnterGameParm& game);

    void AskToUpdate();
    Routine Fail();                                     // never returns
    void TipNetworkError();
    void OfflineBackToWorld();

    SceneParm target;
    float displayProgress = 0, toProgress = 0;          // percent: shown, and to be reached
    float sinceTip = 0;                                 // seconds
};
