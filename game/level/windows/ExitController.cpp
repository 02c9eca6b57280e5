#include "game/level/windows/ExitController.h"

#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/activity/challenge/weekly_win_streak/WinStreakNewModel.h"
#include "game/activity/framework/ActivityUtils.h"
#include "game/world/ClientMgr.h"
#include "game/core/OwnedBy.h"
#include "game/guide/tutorial/GameGuideManager.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/shop/BoostSpecialOfferModel.h"
#include "game/social/GuildLeagueModel.h"
#include "game/ui/windows/UIManager.h"

WINDOW(ExitController, "Common/Exit")

ExitController* ExitController::Open(LevelCollection& level, std::function<void()> left) {
    return UIManager::Instance().OpenWindow<ExitController>("Common/Exit", UIWindowType::PopupTip, [&](ExitController& window) {
        window.level = level.SceneFsmGame->lvCollection;
        window.left = std::move(left);
        window.view.TitleTextText->SetText(ActivityUtils::LevelName(level));
    });
}

void ExitController::PrivateAwake() {
    view.StayButtonButton->OnClick([this] { Close(); });
    view.LeaveButtonButton->OnClick([this] {
        std::shared_ptr<LevelCollection> left = level.lock();
        if (!left || !left->IsOrdinary()) return Leave();
        WinStreakNewModel::Instance().TryResetWinCount(OwnedBy(*this, [this] { Leave(); }));
    });
}

// The level is neither won nor lost, and its energy stays spent.
void ExitController::Leave() {
    std::shared_ptr<LevelCollection> ended = level.lock();
    if (!ended || !IsOpen()) return;
    std::shared_ptr<LevelResult> result = ended->LevelResult;
    std::function<void()> then = std::move(left);
    GuildLeagueModel::Instance().SendInfo(*result);
    result->SendEvent(true);
    CloseWindowWithinUIMgr();
    GameGuideManager::Instance().Reset();
    if (ended->IsOrdinary()) {
        ClientMgr::Instance().IsForceQuitGame = true;
        GameEventDispatcher::Dispatch(GameResetEvent{.Exit = true});
        ended->MapRoot->Exit();
        BoostSpecialOfferModel::Instance().TrySetBoostSpecialOffer(*result);
    } else {
        ActivityUtils::LeaveLevel(*ended);
    }
    if (then) then();
}
