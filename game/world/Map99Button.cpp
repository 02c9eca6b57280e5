/*
 * Shows the time left until map 99 changes its kitchen, refreshed about once a second.
 */
#include "game/world/Map99Button.h"

#include "engine/core/Clock.h"
#include "engine/ui/Label.h"
#include "game/world/ClientMgr.h"
#include "game/core/TimeUtils.h"

COMPONENT(Map99Button)

void Map99Button::Step() {
    TickTime -= Clock::Instance().Delta();
    if (TickTime > 0) return;
    // Set rather than added to, so a long frame causes one refresh and not a burst.
    TickTime = 1;
    RefreshTime();
}

void Map99Button::RefreshTime() {
    Node* timer = Owner().Find("Root/Timer");
    Node* text = timer ? timer->Find("ScheduleText") : nullptr;
    if (!text) return;
    int64_t left = ClientMgr::Instance().GetMap99CD();
    timer->SetActive(left > 0);
    // The time left is in seconds and the formatter gets milliseconds: 90 becomes 90000.
    if (Label* label = text->Get<Label>(); label && left > 0) label->SetText(CommonUtils::FormatLongToTimeStr(left * 1000));
}
