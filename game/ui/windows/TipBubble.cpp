/*
 * Places a tip's bubble beside a node and decides when the tip ends. PointAt stores the node and
 * places the bubble at once, LateStep places it again as things move, and Step looks for presses,
 * the wheel and a vanished node or window. `newest` tells ShowOnTap which bubble its callback has
 * just opened.
 */
#include "game/ui/windows/TipBubble.h"

#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/PerRun.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Input.h"
#include "game/core/DelayUtils.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIWindow.h"

COMPONENT(TipBubble)

static PerRun<Ref<TipBubble>> newest;

void TipBubble::Created() { Keep(Input::Instance().Back.Add([this] { End(); })); }

void TipBubble::PointAt(const Node& at, Vec2 from) {
    thing = at;
    thingWindow = at.GetAbove<UIWindow>();
    // Kept apart because an empty thingWindow could otherwise mean either that there never was a
    // window or that it has gone.
    thingInWindow = thingWindow.Get() != nullptr;
    offset = from;
    pointedFrame = Clock::Instance().Frame();
    *newest = *this;
    LateStep();
}

void TipBubble::ShowOnTap(Button& button, std::function<void()> show) {
    struct State {
        Ref<TipBubble> tip;
        bool closes = false;                         // the tap that is under way has closed it, as any press does
    };
    auto state = std::make_shared<State>();
    // Down comes before the click, when the tip still exists. So the second tap sets `closes`
    // here, and its click then clears it and returns without showing the tip again.
    button.Down.Add([state] { state->closes = state->tip.Get() != nullptr; }).Forever();
    button.OnClick([state, show = std::move(show)] {
        state->tip = {};
        if (std::exchange(state->closes, false)) return;
        show();
        state->tip = *newest;
    });
}

void TipBubble::Stay(float seconds) { staysUntil = Clock::Instance().Time() + seconds; }

void TipBubble::LateStep() {
    if (!thing) return;
    constexpr float edge = 14, tailLength = 17, mostOfThing = 45;   // the tail may overlap a large thing
    Layout::Now();
    Node& window = *Owner().Parent();
    Rect room = window.Rect();
    auto place = [&](Vec2 local) { return CommonUtils::ScreenToCanvasPos(window, Screen::Instance().FromNode(*thing, local)); };
    Vec2 inThing = thing->Rect().Center() + offset, at = place(inThing), half = Owner().Size() * 0.5f;
    float reach = std::min(mostOfThing, place(inThing + Vec2{0, thing->Size().y / 2}).y - at.y);
    // With the top of the room at 360, the point at 250, a reach of 30 and a bubble 80 high, 250 +
    // 30 + 17 + 80 = 377 exceeds 346, so the bubble goes below.
    float side = at.y + reach + tailLength + 2 * half.y > room.high.y - edge ? -1 : 1;   // 1: above the thing, -1: below it
    float left = room.low.x + edge + half.x, right = room.high.x - edge - half.x;
    // If the bubble is wider than the room, `left` exceeds `right` and wins; std::clamp must not
    // be called with such limits.
    Vec2 middle{std::max(left, std::min(at.x, right)), at.y + side * (reach + tailLength + half.y)};
    Owner().SetLocal(middle);
    if (Node* tail = Owner().Find("Tail")) {
        float straight = std::max(0.0f, half.x - 34);   // half the bubble's edge, without the round corners
        tail->SetLocal({std::clamp(at.x - middle.x, -straight, straight), -side * (half.y + tail->Size().y / 2 - 1)});
        tail->SetRotation(side > 0 ? 0 : 180);
    }
}

void TipBubble::Step() {
    if (thingInWindow ? !thingWindow : pointedFrame >= 0 && !thing) return End();
    const Input& input = Input::Instance();
    // The press that opened the tip still counts as new in the frame of PointAt and must not close
    // it.
    if ((!input.WentDown() && !input.WheelTurned()) || pointedFrame == Clock::Instance().Frame()) return;
    auto isOn = [&input](const Node& node) { return node.Rect().Contains(CommonUtils::ScreenToCanvasPos(node, input.Position())); };
    if (isOn(Owner()) || (staysUntil && (Clock::Instance().Time() < *staysUntil || (thing && isOn(*thing))))) return;
    End();
}

void TipBubble::End() {
    Run(CommonUtils::EndOfFrameWork([this] { Owner().GetAbove<UIWindow>()->CloseWindowWithinUIMgr(); }));
}
