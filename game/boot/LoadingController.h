// Leads from one scene to the next while the loading screen is shown: asks for consent, brings the content up to date, reads the
// tables, prepares the target and enters it.
//
// Each step waits until it has succeeded. One that has not leaves a dialog that leads to another try or to what can be played
// without the network, and nothing more happens here.
#pragma once

#include "engine/core/Component.h"
#include "game/boot/SceneParms.h"
#include "game/net/DownloadManager.h"
#include "game/world/MapDownloadMgr.h"

class LoadingController : public Component {
public:
    void SetThroughParm(SceneParm parm) { target = std::move(parm); }   // where to; before its first frame

    // Whether the target can be shown with what is here. World 1 and restaurant 1 came with the game.
    static bool CanOfflineEnter(const SceneParm& target);
    static void RequestSeasons();                       // and sales, unless the server has told of them lately

private:
    void Started() override;
    void Step() override;

    Routine Load();
    Routine Prepare();

    Routine AskForConsent();
    Routine PatchVersion();                             // another build of the game was installed over this one
    Routine CheckAppVersion();
    Routine CheckResources();
    Routine Download(std::vector<DownloadManager::InfoRef> downloads);
    Routine Read(MapDownloadMgr::Bundles bundles);
    static void LoadConfig();
    static void RequestServerData();
    Routine PreloadGame(EnterGameParm& game);

    void AskToUpdate();
    Routine Fail();                                     // does not come back
    void TipNetworkError();
    void OfflineBackToWorld();

    SceneParm target;
    float displayProgress = 0, toProgress = 0;          // percent: shown, and on the way to
    float sinceTip = 0;                                 // seconds
};
