#include "game/guide/checkchain/UpdateCheckManager.h"

#include "engine/core/Clock.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/windows/SceneWipe.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingManager.h"
#include "game/world/ClientMgr.h"

static constexpr const char* levelWindow = "Common/EnterGameUI";

void UpdateCheckManager::Created() {
    Keep(SceneFsm::Instance().Changing.Add([this] { AddUpdateTime(0.3f); }));
}

void UpdateCheckManager::EndCur(UpdateCheckType type) {
    if (!running || waiting.front().type != type) return;
    running = false;
    waiting.pop_front();
}

void UpdateCheckManager::Forget() {
    waiting.clear();
    running = false;
}

bool UpdateCheckManager::IsQueued(UpdateCheckType type) const { return std::ranges::count(waiting, type, &UpdateCheckData::type) > 0; }

bool UpdateCheckManager::ShowsDelivery() const {
    if (waiting.empty() || SceneFsm::Instance().GetCurrSceneType() != SceneType::Game || ClientMgr::Instance().IsMap99) return false;
    UpdateCheckType type = waiting.front().type;
    return type == UpdateCheckType::deliverAnim || type == UpdateCheckType::deliverGuide || (type == UpdateCheckType::deliver && running);
}

bool UpdateCheckManager::IsBeforeLevel() { return UIManager::Instance().GetUIWindow(levelWindow); }

// Also before a level, until it begins.
bool UpdateCheckManager::CanCheck() {
    return CheckChainModel::IsLobbyFree(levelWindow) && !WaitingManager::Instance().IsOpening() && !CheckChainModel::Instance().checking() &&
           !ClientMgr::Instance().IsMap99;
}

void UpdateCheckManager::Step() {
    const bool inRestaurant = SceneFsm::Instance().GetCurrSceneType() == SceneType::Game;
    if (!inRestaurant) running = false;              // what it showed has gone with the restaurant
    if (!SceneWipe::IsOpen()) return;                // nobody would see the news open
    if (updateTime > 0) {
        updateTime -= Clock::Instance().Delta();
        return;
    }
    if (!inRestaurant || running || waiting.empty() || !CanCheck()) return;
    running = true;
    UpdateCheckData news = waiting.front();  // a copy: it may end its turn at once
    if (!Guarded("an update in the restaurant", news.action)) EndCur(news.type);
}
