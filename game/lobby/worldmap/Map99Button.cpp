#include "game/lobby/worldmap/Map99Button.h"

#include "engine/ui/Label.h"
#include "game/ui/UiUtils.h"
#include "game/world/ClientMgr.h"

COMPONENT(Map99Button)

void Map99Button::RefreshTime() {
    auto left = [] { return ClientMgr::Instance().GetMap99CD() * 1000; };
    Node* timer = Owner().Find("Root/Timer");
    Node* text = timer ? timer->Find("ScheduleText") : nullptr;
    Label* label = text ? text->Get<Label>() : nullptr;
    if (!label) return;
    timer->SetActive(left() > 0);
    if (left() > 0) CommonUtils::CountDown(*label, left, [this] { RefreshTime(); });
}
