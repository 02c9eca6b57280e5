#include "game/activity/checkchain/CheckChainModel.h"

#include "engine/data/Preferences.h"
#include "game/activity/checkchain/CheckChain.h"
#include "game/activity/checkchain/CheckStep.h"
#include "game/boot/SceneFsm.h"
#include "game/core/TextUtils.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/net/GameDay.h"
#include "game/restaurant/UpdateCheckManager.h"
#include "game/ui/windows/BubbleCloseButtonController.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"

static constexpr int places = static_cast<int>(CheckPlace::Count);
static constexpr int requestsInADay = 3;

const std::vector<std::string>& CheckChainModel::Lobby() {
    static const std::vector<std::string> windows = {"Common/MainUI", "Common/WorldScrollMap", "Common/CommonTextUI", "Common/Waiting"};
    return windows;
}

bool CheckChainModel::IsLobbyFree() {
    return UIManager::Instance().OnlyThisUI(Lobby()) && !SceneFsm::Instance().IsLeaving() &&
           !WorldGuideManager::Instance().IsRunning() && !ClientMgr::Instance().IsInGame() && Instance().expected.expired();
}

std::shared_ptr<const void> CheckChainModel::ExpectWindow() {
    std::shared_ptr<const void> window = expected.lock();
    if (!window) expected = window = std::make_shared<char>();
    expects = true;
    return window;
}

// When no window has come after all, none will close and let the next one speak.
void CheckChainModel::Step() {
    if (!expects || !expected.expired()) return;
    expects = false;
    GoOn();
}

bool CheckChainModel::ValidCheck() const { return CurCheckChain && UIManager::Instance().GetUIWindow("Common/MainUI"); }

bool CheckChainModel::canContinue() const { return !running && CheckIndex < places && ValidCheck(); }

bool CheckChainModel::MayGreet() const { return greetings < 2 && !ClientMgr::Instance().IsMap99; }

// ---- What wants something

namespace {

// Of today, and who was the last one: kept over restarts.
struct Requests {
    static constexpr const char* note = "LobbyRequests";
    int day = GameDay::Number(GameDay::Now()), count = 0, last = 0;

    Requests() {
        std::string text = Preferences::Instance().GetText(note);
        std::vector<std::string_view> parts = Split(text, ' ');
        if (parts.size() != 3) return;
        if (CommonUtils::StringToInt(parts[0]) == day) count = CommonUtils::StringToInt(parts[1]);
        last = CommonUtils::StringToInt(parts[2]);
    }
    void Add(CheckPlace place) {
        last = static_cast<int>(place);
        Preferences::Instance().SetText(note, fmt::format("{} {} {}", day, ++count, last));
    }
};

}  // namespace

// Those that answer to what he has just done keep their place; the others go on behind the last one that has spoken.
CheckPlace CheckChainModel::PlaceAt(int index) const {
    constexpr int first = static_cast<int>(CheckPlace::CheckNewEvent), count = places - first;
    if (index < first || lastRequest < first || lastRequest >= places) return static_cast<CheckPlace>(index);
    return static_cast<CheckPlace>(first + (index + lastRequest + 1 - 2 * first) % count);
}

bool CheckChainModel::MayWant(CheckPlace place) const {
    if (wanted || (celebrated && HasGreeted()) || UpdateCheckManager::Instance().HasNews()) return false;
    return !CheckSteps::Counts(place) || Requests().count < requestsInADay;
}

// ---- One after the other

void CheckChainModel::RestartCheck(CheckChain& lobby) {
    CurCheckChain = lobby;
    if (std::exchange(NoCheck21, false)) return;
    UpdateCheckManager::Instance().Arrive();
    Stop(mRunner);
    if (running) End();
    greetings = 0;
    wanted = SceneFsm::Instance().GetCurrSceneType() != SceneType::Game;   // who goes to the map has something in mind
    CheckIndex = -1;
    lastRequest = Requests().last;
    if (IsLobbyFree()) ContinueCheck();
}

void CheckChainModel::GoOn() {
    if (SceneFsm::Instance().GetCurrSceneType() == SceneType::Game && canContinue() && IsLobbyFree()) ContinueCheck();
}

void CheckChainModel::ContinueCheck() {
    if (std::exchange(NoCheck21, false) || !canContinue()) return;
    ++CheckIndex;
    running = true;
    mRunner = Run(InternalContinueCheck());
}

void CheckChainModel::CatchTaps(float seconds) {
    BubbleCloseButtonController::Close();
    BubbleCloseButtonController::Open(*this, {}, seconds, false);
}

void CheckChainModel::End() {
    running = false;
    BubbleCloseButtonController::Close();
}

// What a step had opened before it threw is there all the same, and looked at like the others.
static CheckAnswer Ask(const std::function<CheckAnswer()>& step) {
    CheckAnswer answer = true;
    Guarded("a step of the lobby's chain", [&] { answer = step(); });
    return answer;
}

Routine CheckChainModel::InternalContinueCheck() {
    CatchTaps(2);
    co_await NextFrame();
    if (!IsLobbyFree()) {                            // what has closed was followed by something else
        --CheckIndex;
        co_return End();
    }
    if (!MayGreet()) CheckIndex = places;            // the others have their turn the next time
    for (; CheckIndex < places && ValidCheck(); ++CheckIndex) {
        CheckPlace place = PlaceAt(CheckIndex);
        if (place > CheckPlace::CheckUnlockWorld && ClientMgr::Instance().IsNewHere()) continue;
        if (CheckSteps::Wants(place) && !MayWant(place)) continue;
        CheckAnswer answer = Ask([place] { return CheckSteps::Ask(place); });
        while (answer.then) {
            CatchTaps(answer.seconds + 1);
            co_await Seconds(answer.seconds);
            if (!ValidCheck()) co_return End();
            answer = Ask(answer.then);
        }
        if (answer.rests) co_return End();
        if (!answer.shown) continue;
        wanted = wanted || CheckSteps::Wants(place);
        BubbleCloseButtonController::Close();
        co_await NextFrame();
        if (!IsLobbyFree()) {
            Greeted();
            if (CheckSteps::Counts(place)) Requests().Add(place);
            co_return End();
        }
        CatchTaps(2);
    }
    End();
}
