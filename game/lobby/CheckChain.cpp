#include "game/lobby/CheckChain.h"

#include "engine/Engine.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Input.h"
#include "game/config/Text.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/MapRootController.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/lobby/MainUIController.h"
#include "game/shop/store/StoreSaleModel.h"
#include "game/social/support/ContactUsModel.h"
#include "game/ui/windows/NoticeController.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/world/ChooseProgressController.h"
#include "game/world/ClientMgr.h"

static PerRun<Ref<CheckChain>> current;

CheckChain* CheckChain::Instance() { return current->Get(); }

void CheckChain::Created() {
    *current = this;
    Keep(Input::Instance().Back.Add([this] { BackButtonCallBack(); }));
    Tween::Every(5, [this] { Refresh(); }).On(*this);
}

// ---- Over a restaurant

// An event's level neither starts from the lobby nor ends there: only the back key is needed.
void CheckChain::EnterRestaurant(LevelCollection& level) {
    CheckChain& chain = level.MapRoot->Owner().Add<CheckChain>();
    if (level.IsOrdinary()) chain.Follow(level);
}

void CheckChain::Follow(LevelCollection& level) {
    auto offerNext = [&level] {
        if (MainUIController* lobby = MainUIController::Instance()) lobby->Init(level.SceneFsmGame->lvCollection);
    };
    Keep(GameEventDispatcher::Listen([offerNext](const GameRefreshEvent&) { offerNext(); }));
    Keep(GameEventDispatcher::Listen([](const LeaveLobbyEvent&) { UIManager::Instance().CloseWindow(MainUIController::Path); }));
    Keep(GameEventDispatcher::Listen([offerNext](const ReturnToLobbyEvent&) {
        MainUIController::Open();
        offerNext();
    }));
    Keep(GameEventDispatcher::Listen([this](const BackInLobbyEvent&) { Check(); }));

    if (MainUIController* lobby = MainUIController::Instance()) {   // the loading screen has prepared it
        lobby->Owner().SetShown(true);
        offerNext();
        MainUIController::RefreshContactUsRedPoint();
    }
    UpdateCheckManager::Instance().AddUpdateTime(1);   // the check chain comes first
    Tween::After(0.5f, [this] { Run(Arrive(0)); }).On(*this);
}

// While the wipe is closed, windows would open unseen, and the player would not see the lobby.
Routine CheckChain::Arrive(float seen) {
    if (!SceneWipe::IsOpen()) co_await SceneWipe::Opened();
    if (seen > 0) co_await Seconds(seen);
    Check();
}

// ---- When the lobby appears

void CheckChain::Check() {
    MainUIController* lobby = MainUIController::Instance();
    if (!lobby) return;
    lobby->SetButtonsActive();
    CheckChainModel::Instance().RestartCheck(*this);
}

// Updates what changes with time alone.
void CheckChain::Refresh() {
    MainUIController* lobby = MainUIController::Instance();
    if (!lobby) return;
    lobby->FreshFree();
    StoreSaleModel::Instance().SetRedPoint();
    if (ContactUsModel::Instance().NeedCheckContactUs) lobby->RefreshContactUsRedPoint();
}

// The back key does what the front window's own way out does, also after a level. From the open map it leads to the restaurant; there it
// asks whether to end the game.
void CheckChain::BackButtonCallBack() {
    UIManager& windows = UIManager::Instance();
    if (windows.GetUIWindow("Common/GameUI") || ChooseProgressController::IsOpenWindow() || NoticeController::IsLockSystemBack() ||
        WaitingManager::Instance().IsOpening() || WorldGuideManager::Instance().IsRunning())
        return;
    if (windows.GoBack(CheckChainModel::LobbyWindows()) || !MainUIController::Instance() || !CheckChainModel::IsLobbyFree() ||
        CheckChainModel::Instance().checking())
        return;
    if (windows.GetUIWindow("Common/WorldScrollMap")) return MainUIController::Instance()->OnClickDiningBtn();
    NoticeController::Open(*this, {.DescString = Text("&key.UI_quit_game_tips_text"),
                                   .OKCallback = [] { Engine::Current().Quit(); },
                                   .OKButtonText = Text("&key.UI_button_yes"),
                                   .HasCancelButton = true,
                                   .CancelButtonText = Text("&key.UI_button_no")});
}
