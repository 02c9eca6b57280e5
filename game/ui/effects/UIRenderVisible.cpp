/*
 * Shows the child at each step while the owner is on the screen or a forced time is running, and
 * hides it otherwise.
 */
#include "game/ui/effects/UIRenderVisible.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/draw/Screen.h"
#include "game/ui/UiUtils.h"

COMPONENT(UIRenderVisible)

void UIRenderVisible::Started() {
    firstChild = Owner().Find("RenderNode");
    if (!firstChild) Log::Error("{} has no RenderNode", Owner().Path());
}

void UIRenderVisible::Step() {
    forced -= Clock::Instance().Delta();
    CommonUtils::SetVisible(firstChild, forced > 0 || Screen::Instance().IsOnScreen(Owner()));
}

void UIRenderVisible::ForceActive() {
    forced = 5;
    // Looks the child up itself, so it also works before Started has set `firstChild`.
    CommonUtils::SetVisible(Owner().Find("RenderNode"), true);
}
