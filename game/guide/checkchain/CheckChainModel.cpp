#include "game/guide/checkchain/CheckChainModel.h"

#include "game/guide/checkchain/CheckStep.h"
#include "game/guide/checkchain/UpdateCheckManager.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/windows/BubbleCloseButtonController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"

static constexpr int places = static_cast<int>(CheckPlace::Count);

void CheckChainModel::Created() {
    Keep(UIManager::Instance().Closed.Add([this](const std::string& path) { CheckPopup(path); }));
}

void CheckChainModel::CheckPopup(const std::string& closed) {
    if (closed == "Common/Waiting" || closed == "Common/MainUI") return;
    if (closed == "Common/EnterGameUI" && std::exchange(NoCheck21, false)) return;
    GoOn();
}

const std::vector<std::string>& CheckChainModel::LobbyWindows() {
    static const std::vector<std::string> windows = {"Common/MainUI", "Common/WorldScrollMap", "Common/CommonTextUI", "Common/Waiting"};
    return windows;
}

bool CheckChainModel::IsLobbyFree(const std::string& except) {
    std::vector<std::string> free = LobbyWindows();
    free.push_back(except);
    return UIManager::Instance().OnlyThisUI(free) && !SceneFsm::Instance().IsLeaving() &&
           !WorldGuideManager::Instance().IsRunning() && !ClientMgr::Instance().IsInGame() && Instance().expected.expired();
}

std::shared_ptr<const void> CheckChainModel::ExpectWindow() {
    std::shared_ptr<const void> window = expected.lock();
    if (!window) expected = window = std::make_shared<char>();
    awaitsWindow = true;
    return window;
}

// If no window has opened after all, none will close and start the next step.
void CheckChainModel::Step() {
    if (!awaitsWindow || !expected.expired()) return;
    awaitsWindow = false;
    GoOn();
}

bool CheckChainModel::ValidCheck() const { return curCheckChain && UIManager::Instance().GetUIWindow("Common/MainUI"); }

bool CheckChainModel::canContinue() const { return !running && checkIndex < places && ValidCheck(); }

// ---- One after the other

void CheckChainModel::RestartCheck(Component& lobby) {
    curCheckChain = lobby;
    if (std::exchange(NoCheck21, false)) return;
    UpdateCheckManager::Instance().AddUpdateTime(1);   // the chain comes before the restaurant's own news
    Stop(runner);
    if (running) End();
    checkIndex = 0;
    nextStep = 0;
    if (IsLobbyFree()) ContinueCheck();
}

void CheckChainModel::GoOn() {
    if (UpdateCheckManager::Instance().ShowsDelivery()) return;   // a window would open between the van and the kitchen
    // On the map no step follows a window, but the first one may still be due: something else was open when the player arrived.
    bool follows = SceneFsm::Instance().GetCurrSceneType() == SceneType::Game || checkIndex == 0;
    if (follows && canContinue() && IsLobbyFree()) ContinueCheck();
}

void CheckChainModel::ContinueCheck() {
    if (std::exchange(NoCheck21, false) || !canContinue()) return;
    running = true;
    runner = Run(InternalContinueCheck());
}

void CheckChainModel::CatchTaps(float seconds) {
    BubbleCloseButtonController::Close();
    BubbleCloseButtonController::Open(*this, {}, seconds, false);
}

void CheckChainModel::End() {
    running = false;
    BubbleCloseButtonController::Close();
}

// A step that throws may have opened a window before: it counts as shown.
static CheckAnswer RunStep(const std::function<CheckAnswer()>& step) {
    CheckAnswer answer = true;
    Guarded("a step of the lobby's chain", [&] { answer = step(); });
    return answer;
}

Routine CheckChainModel::InternalContinueCheck() {
    CatchTaps(2);
    co_await NextFrame();
    if (!IsLobbyFree()) co_return End();             // another window has followed the one that closed
    while (checkIndex < places && ValidCheck()) {
        int place = checkIndex;
        CheckAnswer answer = RunStep([this] { return CheckSteps::Run(static_cast<CheckPlace>(checkIndex), nextStep); });
        if (nextStep == 0) ++checkIndex;
        while (answer.then) {
            CatchTaps(answer.seconds + 1);
            co_await Seconds(answer.seconds);
            if (!ValidCheck()) co_return End();
            if (!IsLobbyFree()) {                    // something else has opened, such as a present: that comes first
                checkIndex = place;
                co_return End();
            }
            answer = RunStep(answer.then);
        }
        if (answer.rests) co_return End();
        if (!answer.shown && expected.expired()) continue;   // otherwise a window is open, or on its way
        BubbleCloseButtonController::Close();
        co_await NextFrame();
        if (!IsLobbyFree()) {
            if (answer.more) checkIndex = place;
            co_return End();
        }
        CatchTaps(2);
    }
    End();
}
