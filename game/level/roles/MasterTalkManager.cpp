/*
 * Lets the chef say a line from time to time while talking is on. One timer measures how long a
 * line has been shown or, between lines, how long the chef has been silent. When its limit is
 * reached, StopShow or StartShow changes to the other state and sets it back to 0. curTalkConfig
 * outlives the bubble, so that StartShow can find the line that follows.
 */
#include "game/level/roles/MasterTalkManager.h"

#include "engine/core/Clock.h"
#include "game/config/GameConfigManager.h"
#include "game/core/RandomUtils.h"
#include "game/guide/checkchain/CheckChainModel.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/roles/MasterComponent.h"
#include "game/ui/windows/UIManager.h"
#include "game/world/ClientMgr.h"

void MasterTalkManager::StartTalk() {
    randomConfigList.clear();
    int map = ClientMgr::Instance().CurrMapId();
    for (const ProtagonistTalkConfig& line : GameConfigManager::Instance().MasterRoleTalkConfigs)
        if (line.TalkType == 0 && std::ranges::find(line.TalkInMapId, map) == line.TalkInMapId.end()) randomConfigList.push_back(&line);
    elapsed = 0;
    talking = true;
}

void MasterTalkManager::StopTalk() {
    talking = false;
    curTalkConfig = nullptr;
    StopShow();
}

void MasterTalkManager::Step() {
    if (!talking) return;
    // The chef's words would mix with those of a window that covers the hall, or of the cook who explains something.
    if (!UIManager::Instance().OnlyThisUI(CheckChainModel::LobbyWindows()) || WorldGuideManager::Instance().IsRunning()) {
        curTalkConfig = nullptr;                     // the second line would make no sense by then
        // Repeated in each step while this lasts, it holds the timer at 0, so a full pause passes
        // before the next line.
        return StopShow();
    }
    const GlobalConfig& times = GameConfigManager::Instance().GlobalConfig;
    elapsed += Clock::Instance().Delta();
    if (isShow && elapsed >= times.GameinProtagonistTalkTime) StopShow();
    else if (!isShow && elapsed >= times.GameinProtagonistTalkSelectTime) StartShow();
}

void MasterTalkManager::StartShow() {
    const auto& lines = GameConfigManager::Instance().MasterRoleTalkConfigs;
    int follows = curTalkConfig ? curTalkConfig->NextTalkId : 0;
    // 0 means that nothing follows. An id that isn't in the table also leads to a random line.
    auto next = follows ? std::ranges::find(lines, follows, &ProtagonistTalkConfig::TalkId) : lines.end();
    if (next != lines.end()) curTalkConfig = &*next;
    else curTalkConfig = randomConfigList.empty() ? nullptr : CommonUtils::GetRandomItem(randomConfigList);
    // Even when nothing can be shown, so that the next try waits a whole pause instead of coming
    // in the next step.
    elapsed = 0;
    MasterComponent* chef = MasterComponent::Instance();
    if (!curTalkConfig || !chef) return;
    isShow = true;
    chef->StartTalk(curTalkConfig->TalkTxt);
}

void MasterTalkManager::StopShow() {
    elapsed = 0;
    if (std::exchange(isShow, false) && MasterComponent::Instance()) MasterComponent::Instance()->StopTalk();
}
