#include "game/level/windows/ExitController.h"

#include "engine/sound/Sound.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/core/OwnedBy.h"
#include "game/level/events/ActivityUtils.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/offers/BoostSpecialOfferModel.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"

WINDOW(ExitController, "Common/Exit")

ExitController* ExitController::Open(LevelCollection& level, std::function<void()> onLeft) {
    return UIManager::Instance().OpenWindow<ExitController>("Common/Exit", UIWindowType::PopupTip, [&](ExitController& window) {
        window.level = &level;
        window.onLeft = std::move(onLeft);
        window.view.TitleTextText->SetText(ActivityUtils::LevelName(level));
    });
}

void ExitController::PrivateAwake() {
    isPlayDefaultCloseAudio = false;                 // only staying sounds like closing a window
    view.LeaveButtonButton->OnClick([this] {
        if (!IsOpen() || IsClosing()) return;
        std::function<void()> leave = OwnedBy(*this, [this] {
            UIWindow::Close();
            Leave(*level, onLeft);
        });
        if (!ActivityUtils::WarnBeforeGivingUp(*level, {}, leave, false)) leave();
    });
}

void ExitController::Close() {
    if (IsOpen() && !IsClosing()) Sound::Instance().PlayEffect("sfx_ui_Common_CloseUI");
    UIWindow::Close();
}

// The energy stays spent. An ordinary level counts as lost, except for the winning streak that brings free boosts.
void ExitController::Leave(LevelCollection& level, const std::function<void()>& onLeft) {
    std::shared_ptr<LevelCollection> ended = level.SceneFsmGame->lvCollection;
    std::shared_ptr<LevelResult> result = ended->LevelResult;
    ActivityUtils::OnLevelLost(*ended, true);
    result->TellGuild();
    result->SendEvent(true);
    GameGuideManager::Instance().Reset();
    BoostSpecialOfferModel::Instance().TrySetBoostSpecialOffer(*result);
    if (ended->IsOrdinary()) {
        ClientMgr::Instance().IsForceQuitGame = true;
        // After an earlier level, which was offered again, the player returns to their next new one.
        if (CommonUtils::IsPassedLevel(ended->LevelId)) GameEventDispatcher::Dispatch(GameRefreshEvent{});
        else GameEventDispatcher::Dispatch(GameResetEvent{});
        ended->MapRoot->Exit();
    } else {
        ended->SceneFsmGame->GiveUp();               // the event may keep a last window open over the level
        ActivityUtils::LeaveLevel(*ended);
    }
    if (onLeft) onLeft();
}
