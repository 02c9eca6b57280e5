/*
 * Helpers for windows: pop and nod motions, counting numbers, countdowns, changes to the tree,
 * screen and scroll geometry, deferred taps and figures. Most work only on the nodes handed to
 * them; what must last between calls lives in a small component on the node itself, such as Nod,
 * Countdown or GoesWithTap. Routines and deferred taps hold Refs and test them again after
 * waiting, since a node may be destroyed in between.
 */
#include "game/ui/UiUtils.h"

#include "engine/core/Clock.h"
#include "engine/core/Layout.h"
#include "engine/core/Scene.h"
#include "engine/draw/Canvas.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Figure.h"
#include "engine/motion/Particles.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "engine/ui/PointerTriggers.h"
#include "engine/ui/ScrollView.h"
#include "game/config/Text.h"
#include "game/core/DelayUtils.h"
#include "game/core/Ratio.h"
#include "game/core/TimeUtils.h"
#include "game/ui/windows/UIRoot.h"

namespace CommonUtils {

// ---- Motion

Sequence TweenOpen(Node& node, std::function<void()> opened) {
    node.SetScale(0.00001f);   // invisible while its pictures load
    Sequence pop;
    // Waits 0.075 s, jumps to a quarter of the size, overshoots to 1.1 and settles at 1, which
    // takes 0.275 s in all.
    pop.Wait(0.075f)
        .Append(Tween::Scale(node, 0.25f, 0))
        .Append(Tween::Scale(node, 1.1f, 0.12f))
        .Append(Tween::Scale(node, 1, 0.08f))
        .On(node)
        .RealTime();
    if (opened) pop.OnComplete(std::move(opened));
    return pop;
}

// The node is back at full size after 0.16 s; hiding or destroying it is up to `closed`.
Sequence TweenClose(Node& node, std::function<void()> closed) {
    node.SetScale(1);
    Sequence nod;
    nod.Append(Tween::Scale(node, 1.1f, 0.08f)).Append(Tween::Scale(node, 1, 0.08f)).On(node).RealTime();
    if (closed) nod.OnComplete(std::move(closed));
    return nod;
}

void TweenOpenNew(Node& node, Vec2 fromWorld, float delay) {
    node.SetScale(0.05f);
    node.SetWorld(fromWorld);
    Sequence()
        .Append(Tween::Scale(node, 0.2f, 0.15f))
        .Append(Tween::Scale(node, 1, 0.05f))
        .On(node)
        .Delay(delay);
    // Lasts as long as both scale steps together (0.15 + 0.05 s) and has the same delay, so
    // growing and arriving end at once.
    Tween::Move(node, {}, 0.2f).Delay(delay);
}

void ShowBubble(Node& bubble, bool toTheLeft) {
    const Screen& screen = Screen::Instance();
    // Pixels per unit of the parent, measured over 100 units so that the scales of all ancestors
    // count. If a parent's unit covers 2 pixels and a canvas unit 1, the bubble gets the scale
    // 0.5.
    float figure = std::abs(screen.FromNode(*bubble.Parent(), {100, 0}).x - screen.FromNode(*bubble.Parent(), {}).x) / 100;
    bubble.SetScale(Ratio(screen.Size().y / Screen::CanvasHeight, figure));
    bubble.SetMirrored(toTheLeft);
    // Mirrored a second time, so that the words read normally in a mirrored bubble.
    if (Label* words = bubble.GetBelow<Label>()) words->Owner().SetMirrored(toTheLeft);
    // Without its sign, so that repeated calls agree: both 30 and -30 become -30 to the left.
    float away = std::abs(bubble.Anchored().x);
    bubble.SetAnchored({toTheLeft ? -away : away, bubble.Anchored().y});
    bubble.SetActive(true);
}

namespace {

// Hides its node when a press that began while it was shown has ended. Waiting for a new press
// keeps the tap that opened the bubble from closing it on release, and OnDisabled clears the flag
// for the next showing.
struct GoesWithTap : Component {
    void Step() override {
        const Input& input = Input::Instance();
        pressed |= input.WentDown();
        if (pressed && !input.Held()) Owner().SetActive(false);
    }
    void OnDisabled() override { pressed = false; }
    bool pressed = false;                            // since it was shown
};

}  // namespace

void ShowUntilTap(Node& bubble) {
    if (bubble.Active()) return;                     // the button that opened it was tapped again
    bubble.SetActive(true);
    bubble.GetOrAdd<GoesWithTap>();
    TweenOpen(bubble);
}

bool HideBubbleIn(const Node& window) {
    // The component marks bubbles opened by ShowUntilTap, so one shown by ShowBubble alone is not
    // found here.
    GoesWithTap* shown = window.GetBelow<GoesWithTap>(false);
    if (shown) shown->Owner().SetActive(false);
    return shown;
}

void TweenBuyBoost(Node& node) { Sequence().Append(Tween::Scale(node, 1.2f, 0.1f)).Append(Tween::Scale(node, 1, 0.05f)).On(node); }

// Keeps a node's scale at rest and its running nod, on the node itself.
class Nod : public Component {
public:
    // A running nod is undone before `rest` is read. Otherwise a node of scale 1, interrupted at
    // 1.05, would take 1.05 as its rest, nod to 1.155 and stay too large. With no nod running, the
    // current scale becomes the new rest.
    void Begin() {
        if (tween.Alive()) Owner().SetScale(rest);
        tween.Kill();
        rest = Owner().Scale();
        tween = Sequence().Append(Tween::Scale(Owner(), rest * 1.1f, 0.08f)).Append(Tween::Scale(Owner(), rest, 0.08f)).On(*this);
    }

private:
    // Switched off in the middle of a nod, the node would otherwise keep the enlarged scale.
    void OnDisabled() override {
        if (tween.Alive()) Owner().SetScale(rest);
        tween.Kill();
    }
    Vec2 rest{1, 1};
    Tween tween;
};

void DoScale(Node& node, bool tagged) {
    if (!tagged) return node.GetOrAdd<Nod>().Begin();
    for (Node* each : FindDoScaleChildren(node)) each->GetOrAdd<Nod>().Begin();
}

// Depth first, a node before its children. An inactive node ends the search there, so its whole
// branch is left out.
std::vector<Node*> FindDoScaleChildren(Node& root) {
    if (!root.ActiveInTree()) return {};
    std::vector<Node*> found;
    if (root.Tag() == "DoScale") found.push_back(&root);
    for (Node* child : root.Children())
        for (Node* each : FindDoScaleChildren(*child)) found.push_back(each);
    return found;
}

// The timer is a scale tween to 1, so a node at another scale is also brought to 1 during the
// delay.
void TransformDelayWork(Node& node, float delay, std::function<void()> action) {
    Tween timer = Tween::Scale(node, 1, delay);
    if (action) timer.OnComplete(std::move(action));
}

// ---- Routines

// The part of `seconds` that has passed since `begun`, in steps of 1/30 s. By the clock: to wait for each step would take longer the fewer
// frames there are.
static double PartSince(double begun, float seconds) {
    // For 0.6 s there are 18 steps; after 0.25 s, floor(0.25 / 0.6 * 18) is 7, so the part is
    // 7/18. A time below 1/30 s has no steps and counts as over at once, which also avoids
    // dividing by 0.
    const int steps = static_cast<int>(seconds * 30);
    return steps > 0 ? std::min(std::floor((Clock::Instance().Time() - begun) / seconds * steps) / steps, 1.0) : 1;
}

Routine DoNumberJump(Ref<Label> label, int from, int to, float time, std::string suffix) {
    double part = 0;
    for (double begun = Clock::Instance().Time(); label && part < 1; co_await NextFrame()) {
        part = PartSince(begun, time);
        // The cast drops fractions: from 0 to 250, the part 7/18 shows 97. The last pass has the
        // part 1 and writes exactly `to`.
        label->SetText(Utils::FormatNumber(static_cast<int64_t>(std::lerp(double(from), double(to), part))) + suffix);
    }
}

// Goes on without the slider if that is destroyed, so `action` is still called when the time is
// over.
Routine DoProgressJump(Ref<Slider> slider, float from, float to, float time, std::function<void()> action) {
    double part = 0;
    for (double begun = Clock::Instance().Time(); part < 1; co_await NextFrame()) {
        part = PartSince(begun, time);
        if (slider) slider->Set(std::lerp(from, to, static_cast<float>(part)));
    }
    if (action) action();
}

// Sits on the label's node and updates its countdown.
struct Countdown : Component {
    std::function<int64_t()> left;
    std::function<void()> over;
    std::function<std::string(int64_t)> format;

    bool Write() {
        // Held at 0, so a moment already past doesn't show as negative. A given `format` also
        // writes the 0, in place of the "ended" text.
        int64_t now = std::max<int64_t>(0, left());
        Owner().Get<Label>()->SetText(format ? format(now) : now > 0 ? FormatLongToTimeStr(now) : Text("UI_common_ended"));
        return now > 0;
    }
    void Tick() {
        if (Write() || !over) return;                // without `over` it keeps running: on a new day there may be time left again
        // Moved to a local before Destroy, so that the callback doesn't depend on this component
        // while it runs.
        std::function<void()> then = std::exchange(over, {});
        Destroy();
        then();
    }
};

Tween CountDown(Label& label, std::function<int64_t()> left, std::function<void()> over, std::function<std::string(int64_t)> format) {
    if (!label.Alive()) return {};   // its window is closing in this frame
    // Otherwise two timers would write to the same label.
    if (Countdown* old = label.Owner().Get<Countdown>()) old->Destroy();
    auto& timer = label.Owner().Add<Countdown>();
    timer.left = std::move(left);
    timer.over = std::move(over);
    timer.format = std::move(format);
    // Write, not Tick: the label is right at once, but `over` waits for the first tick even if no
    // time is left.
    timer.Write();
    return Tween::Every(1, [&timer] { timer.Tick(); }).RealTime().On(timer);
}

std::string DownToZero(int64_t left) { return FormatLongToTimeStr(left); }

float GetAnimTime(const Animator& animator, const std::string& state) { return animator.LengthOf(state); }

Routine PlayAnimation(Ref<Animator> animator, std::string state, std::string endState, std::function<void()> action) {
    if (!animator) co_return;
    animator->Play(state);
    if (endState.empty() && !action) co_return;
    co_await Seconds(GetAnimTime(*animator, state));
    // The animator may have been destroyed during the wait; `action` is called even then.
    if (animator && !endState.empty()) animator->Play(endState);
    if (action) action();
}

// ---- The tree

void AddChild(Node* parent, Node* child) {
    if (parent && child) parent->AddChild(*child);
}

void SetVisible(Ref<Node> node, bool visible) {
    if (node) node->SetActive(visible);
}

void SetChildrenActive(Ref<Node> parent, bool active) {
    if (!parent) return;
    parent->SetActive(active);
    // Copied as Refs, since switching a child may run code that adds, removes or destroys others
    // and so changes the list being walked.
    std::vector<Ref<Node>> children(parent->Children().begin(), parent->Children().end());
    for (Ref<Node> child : children)
        if (child) child->SetActive(active);
}

void DestroyAllChildren(Node& node) {
    // A copy for the same reason: destroying a child may change the list or take a sibling with
    // it.
    std::vector<Ref<Node>> children(node.Children().begin(), node.Children().end());
    for (Ref<Node> child : children)
        if (child) child->Destroy();
}

// ---- The screen

static float GetScreenWHRate() {
    Vec2 size = Screen::Instance().Size();
    return Ratio(size.x, size.y);
}

// Width by height: 4:3 (1.33) gives 0.8, 3:2 (1.5) gives 0.9 and 16:10 (1.6) gives 1.
float GetUISizeScale() {
    float shape = GetScreenWHRate();
    return shape < 1.4f ? 0.8f : shape < 1.59f ? 0.9f : 1;
}

bool IsWideScreenDevice() { return GetScreenWHRate() <= 1.5f; }

bool IsLE_16_10() {
    Vec2 size = Screen::Instance().Size();
    // Longer side against shorter, so orientation doesn't matter here. 1280 x 800 passes (1280 <=
    // 1284), 1920 x 1080 doesn't (1920 > 1733.4).
    return std::max(size.x, size.y) <= 1.605f * std::min(size.x, size.y);
}

Vec2 ScreenToCanvasPos(const Node& node, Vec2 pixel) {
    Vec2 local;
    return Screen::Instance().ToNode(node, pixel, local) ? local : Vec2{};
}

Vec2 WorldToCanvasPos(const Node& node, Vec2 world) {
    Matrix toNode;
    // A node scaled to 0 has no inverse; the result is then {0, 0}.
    return node.ToWorld().Invert(toNode) ? toNode(world) : Vec2{};
}

void SetParticleOrder(Node& root) {
    for (Particles* particles : root.GetAllBelow<Particles>()) {
        Canvas& canvas = particles->Owner().GetOrAdd<Canvas>();
        canvas.SetOverride(true);
        canvas.SetTakesTaps(false);
        // Fixed at the time of the call: if UIRoot's order changes later, this one stays.
        canvas.SetOrder(UIRoot::Instance().CanvasOrder() + 9);
    }
}

// ---- Scroll views

static Vec2 InSpaceOf(const Node& space, const Node& node, Vec2 local) { return node.Map(local, space); }

// Finds the scroll position that centres the chosen point. In a view of 400 with content of 1000,
// 600 can scroll; a point 500 from the left edge gives (500 - 200) / 600 = 0.5, and one at 100 is
// clamped to 0.
float CalculateHorizontalNormalizedPosition(const ScrollView& view, const Node& target, float alignment) {
    const Node& content = *view.Content();
    float seen = view.Owner().Size().x, room = content.Size().x - seen;
    // Content that fits can't scroll, so the position stays, and there is no division by 0.
    if (room <= 0) return view.Position().x;
    Vec2 point = target.Rect().Center() + Vec2{(alignment - 0.5f) * target.Size().x, 0};
    return std::clamp((InSpaceOf(content, target, point).x - content.Rect().low.x - 0.5f * seen) / room, 0.0f, 1.0f);
}

void HorizontallyAlign(ScrollView& view, const Node& target, float alignment) {
    view.SetHorizontal(CalculateHorizontalNormalizedPosition(view, target, alignment));
}

// Measured down from the content's upper edge, whereas Position().y counts from the bottom, hence
// the 1 - y. The result isn't clamped: with 1000 in a view of 400, a point 100 below the top gives
// (100 - 200) / 600, about -0.17.
float CalculateVNormalizedPosition(const ScrollView& view, const Node& target, float alignment) {
    const Node& content = *view.Content();
    float seen = view.Owner().Size().y, room = content.Size().y - seen;
    if (room <= 0) return 1 - view.Position().y;
    Vec2 point = target.Rect().Center() - Vec2{0, (alignment - 0.5f) * target.Size().y};
    return (content.Rect().high.y - InSpaceOf(content, target, point).y - 0.5f * seen) / room;
}

Vec2 GetRectTransformWorldPoint(const Node& node) { return node.ToWorld()(node.Rect().Center()); }

Vec2 CalculateHCenterNormalizedPosition(const ScrollView& view, const Node& target) {
    const Node& seen = view.Viewport();
    Vec2 now = view.Position(), room = view.Content()->Size() - seen.Size();
    // How far the target must move to reach the middle. One 120 to the right of it gives -120;
    // with 600 of room, subtracting -0.2 scrolls on by 0.2. An axis without room keeps its
    // position.
    Vec2 way = InSpaceOf(view.Owner(), seen, seen.Rect().Center()) - InSpaceOf(view.Owner(), target, target.Rect().Center());
    return {room.x > 0 ? std::clamp(now.x - way.x / room.x, 0.0f, 1.0f) : now.x,
            room.y > 0 ? std::clamp(now.y - way.y / room.y, 0.0f, 1.0f) : now.y};
}

Vec2 ScrolledToTarget(const Node& content, const Node& view, const Node& target, int offset, bool vertical) {
    // Leads from the target's pivot to the content's. If the target's pivot is 300 lower, its
    // height 100 and its pivot 0.5, its upper edge is 250 lower, so with offset 0 the content's y
    // becomes 300 - 50 = 250.
    Vec2 way = InSpaceOf(view, content, {}) - InSpaceOf(view, target, {});
    Vec2 at = content.Anchored();
    if (vertical) return {at.x, way.y - (static_cast<float>(offset) + target.Size().y * (1 - target.Pivot().y))};
    return {static_cast<float>(offset) + target.Size().x * target.Pivot().x + way.x, at.y};
}

void ScrollToTarget(Node& content, const Node& view, const Node& target, int offset, bool vertical) {
    // Nodes added or resized in this frame must be laid out before they are measured.
    Layout::Now();
    content.SetAnchored(ScrolledToTarget(content, view, target, offset, vertical));
}

// ---- Taps

void AddEventTrigger(Node& node, PointerKind kind, std::function<void(PointerEvent&)> action) {
    node.GetOrAdd<PointerTriggers>().On(kind).Add(std::move(action)).Forever();
}

void AddClickListener(Button& button, std::function<void()> action) {
    // A Ref, because the action runs later and is dropped if the button is gone by then. The wait
    // runs on UIRoot, so it doesn't hang on the button's own window.
    button.OnClick([button = Ref<Button>(&button), action = std::move(action)] {
        UIRoot& root = UIRoot::Instance();
        root.BlockTaps();
        root.Run(EndOfFrameWork([button, action] {
            if (button) action();
        }));
    });
}

// ---- Figures

void RebuildSkeletonObj(Node& node) {
    std::string name = node.Name();
    Node& copy = node.Copy(node.Parent());
    copy.SetName(std::move(name));
    // The caller's reference ends here; to go on, it must look up the copy, which has the same
    // name.
    node.Destroy();
}

void ResetSkeletonAnim(Node& node, float time) {
    Figure* figure = node.GetBelow<Figure>();
    if (!figure) return;
    const FigureEntry* first = figure->Playing();
    // The name is copied, since `first` can't be relied on after ClearAll.
    std::string animation = first ? first->name : "";
    figure->ClearAll();
    if (!animation.empty() && figure->Play(animation, 0, false, 0)) figure->SetTime(time);
}

void PauseSkeletonAnim(Node& node, bool pause) {
    if (Figure* figure = node.GetBelow<Figure>()) figure->SetSpeed(pause ? 0.0f : 1.0f);
}

}  // namespace CommonUtils
