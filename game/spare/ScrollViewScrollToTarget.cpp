#include "game/spare/ScrollViewScrollToTarget.h"

#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/motion/Glide.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/UiUtils.h"

COMPONENT(ScrollViewScrollToTarget)

void ScrollViewScrollToTarget::AddCells(Ref<Node> cell) {
    if (cell) cells.push_back(cell);
    else Log::Error("cell is null");
}

Ref<Node> ScrollViewScrollToTarget::At(int index) const {
    return index >= 0 && index < static_cast<int>(cells.size()) ? cells[static_cast<size_t>(index)] : Ref<Node>();
}

void ScrollViewScrollToTarget::ScrollTo(const Node& cell, float time, int by) {
    auto found = std::find(cells.begin(), cells.end(), &cell);
    if (found != cells.end()) ScrollTo(static_cast<int>(found - cells.begin()), time, by);
}

void ScrollViewScrollToTarget::ScrollTo(int index, float time, int by) {
    if (!At(index)) return;
    target = At(index);
    smoothTime = time;
    timeLeft = time + 0.1f;
    offset = by;
    velocity = {};
    Layout::Now();
}

void ScrollViewScrollToTarget::FocusOn(int index) {
    auto* scroll = Owner().Get<ScrollView>();
    Ref<Node> cell = At(index);
    if (scroll && cell) CommonUtils::ScrollToTarget(*scroll->Content(), Owner(), *cell, offset, !scroll->Horizontal());
}

void ScrollViewScrollToTarget::Step() {
    auto* scroll = target ? Owner().Get<ScrollView>() : nullptr;
    if (!scroll) return;
    float delta = Clock::Instance().Delta();
    if (scroll->Dragging() || timeLeft < 0) {   // the player has taken over, or the time is up
        target = nullptr;
        return;
    }
    timeLeft -= delta;
    Node& content = *scroll->Content();
    Vec2 to = CommonUtils::ScrolledToTarget(content, Owner(), *target, offset, !scroll->Horizontal());
    if (delta > 0) content.SetAnchored(Glide(content.Anchored(), to, velocity, smoothTime, delta));
}
