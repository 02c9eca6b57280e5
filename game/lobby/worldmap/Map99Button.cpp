#include "game/lobby/worldmap/Map99Button.h"

#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/save/StorageCook.h"
#include "game/ui/UiUtils.h"
#include "game/world/CareerUtils.h"
#include "game/world/ClientMgr.h"

COMPONENT(Map99Button)

bool Map99Button::IsUnlocked() {
    return PlayerSave().Map99ConfigId > 0 || CommonUtils::IsOpenFrom(GameConfigManager::Instance().GlobalConfig.Map99Unlock);
}

void Map99Button::RefreshTime() {
    auto left = [] { return ClientMgr::Instance().GetMap99CD() * 1000; };
    Node* timer = Owner().Find("Root/Timer");
    Node* text = timer ? timer->Find("ScheduleText") : nullptr;
    Label* label = text ? text->Get<Label>() : nullptr;
    if (!label) return;
    timer->SetActive(left() > 0);
    if (left() > 0) CommonUtils::CountDown(*label, left, [this] { RefreshTime(); });
}
