/*
 * Turns a frame's input into pointer events for nodes. Step takes the input in order: MoveTo
 * brings the finger to its place, then Press, Release or the wheel acts there. At the end the
 * pointers hover once more and the absent ones are dropped. Each finger has a Pointer that carries
 * its pressed, dragged and click nodes from Press to Release. Handlers run in the middle of these
 * methods and may end or replace what is still needed, so nodes are kept as Ref between the calls.
 */
#include "engine/ui/Pointer.h"

#include "engine/core/Clock.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Graphic.h"

static constexpr float dragStart = 16;   // canvas units, more than a trembling hand moves while it taps
// A click on another node within this time after the first click's result was seen is dropped in
// Release, unless the first node is still in front at its place.
static constexpr double unseen = 0.3;    // seconds

// A filter that is no component, or whose component isn't running, lets the tap through. `takes`
// starts as true, so a call that ends without an answer does the same.
static bool Takes(TapFilter& filter, Vec2 pixel) {
    auto* component = dynamic_cast<Component*>(&filter);
    if (!component || !component->Running()) return true;
    bool takes = true;
    Guarded(*component, [&] { takes = filter.Takes(pixel); });
    return takes;
}

// Ignores that pressed controls have sunk: else a tap at their very edge would miss them.
std::vector<Screen::Hit> Pointers::HitsIgnoringPress(Vec2 pixel) {
    // Keeps each factor to put it back after the lookup. A node pressed by two fingers is listed
    // once, since its factor is already 1 when the second pointer is reached.
    std::vector<std::pair<Node*, float>> sunk;
    for (auto& pointer : pointers) {
        Node* node = pointer->event.pressed.Get();
        if (!node || node->PressFactor() == 1) continue;
        sunk.emplace_back(node, node->PressFactor());
        node->SetPressFactor(1);
    }
    std::vector<Screen::Hit> hits = Screen::Instance().HitsAt(pixel);
    for (auto& [node, factor] : sunk) node->SetPressFactor(factor);
    return hits;
}

std::vector<Screen::Hit> Pointers::HitsAt(Vec2 pixel) {
    // Filters may close windows or call this again, so all candidates are collected first.
    struct Candidate {
        Ref<Graphic> graphic;
        Screen::Hit hit;
    };
    std::vector<Candidate> candidates;
    for (const Screen::Hit& hit : HitsIgnoringPress(pixel)) candidates.push_back({hit.graphic, hit});
    std::vector<Screen::Hit> hits;
    for (const Candidate& candidate : candidates) {
        bool takes = true;
        // The canvas with its own order ends the walk only after the filters on its own node were
        // asked.
        for (Node* node = candidate.graphic ? &candidate.graphic->Owner() : nullptr; node && takes; node = node->Parent()) {
            for (TapFilter* filter : node->GetAll<TapFilter>()) takes = takes && Takes(*filter, pixel);
            Canvas* canvas = node->Get<Canvas>();
            if (canvas && canvas->Override()) break;
        }
        // The graphic is tested again because a filter may have removed it.
        if (takes && candidate.graphic) hits.push_back(candidate.hit);
    }
    // A filter asked about a later candidate may have stopped a graphic that was already accepted,
    // so the whole list is checked once more.
    std::erase_if(hits, [](const Screen::Hit& hit) { return !hit.graphic->Alive() || !hit.graphic->Running(); });
    return hits;
}

// Handlers that aren't running don't count, so the event climbs past a disabled control to the
// nodes above it.
static bool HandledBy(const Node& node, PointerKind kind) {
    for (PointerHandler* handler : node.GetAll<PointerHandler>()) {
        auto* component = dynamic_cast<Component*>(handler);
        if (component && component->Running() && handler->Handles(kind)) return true;
    }
    return false;
}

Node* Pointers::HandlerAt(Node* node, PointerKind kind) {
    while (node && !HandledBy(*node, kind)) node = node->Parent();
    return node;
}

// The handlers are collected before the first one runs, because it may add or remove components;
// each is then tested again just before its turn. All share one event, so what a handler changes
// in it reaches the next handler and the caller.
void Pointers::Send(Node* node, PointerKind kind, PointerEvent& event) {
    if (!node || !node->Alive()) return;
    std::vector<std::pair<Ref<Component>, PointerHandler*>> handlers;
    for (PointerHandler* handler : node->GetAll<PointerHandler>())
        if (handler->Handles(kind)) handlers.emplace_back(dynamic_cast<Component*>(handler), handler);
    for (auto& [component, handler] : handlers)
        if (component && component->Running()) Guarded(*component, [kind, &event, handler = handler] { handler->OnPointer(kind, event); });
}

Node* Pointers::SendUp(Node* node, PointerKind kind, PointerEvent& event) {
    Node* handler = HandlerAt(node, kind);
    if (handler) Send(handler, kind, event);
    return handler;
}

void Pointers::Select(Node* node) {
    if (selected == node) return;
    PointerEvent event;
    // The field changes before any event goes out: a Deselect handler that asks Selected() gets
    // the new node.
    Ref<Node> before = std::exchange(selected, Ref<Node>(node));
    if (before) Send(before.Get(), PointerKind::Deselect, event);
    if (selected) Send(selected.Get(), PointerKind::Select, event);
}

Pointers::Pointer& Pointers::Of(int finger) {
    for (auto& pointer : pointers)
        if (pointer->event.finger == finger) return *pointer;
    // Held by unique_ptr, so references to a Pointer stay valid when the vector grows.
    pointers.push_back(std::make_unique<Pointer>());
    pointers.back()->event.finger = finger;
    return *pointers.back();
}

// Sends Enter and Exit to nodes that the pointer has entered or left.
void Pointers::Hover(Pointer& pointer) {
    std::vector<Screen::Hit> hits;
    // Without presence there are no hits, so everything entered before gets Exit.
    if (pointer.present) hits = HitsAt(pointer.event.position);
    Node* over = hits.empty() ? nullptr : &hits.front().graphic->Owner();
    pointer.event.over = over;
    std::vector<Ref<Node>> now;
    for (Node* node = over; node; node = node->Parent()) now.emplace_back(node);
    std::vector<Ref<Node>> before = std::exchange(pointer.entered, now);
    auto in = [](const std::vector<Ref<Node>>& list, const Ref<Node>& node) { return std::find(list.begin(), list.end(), node) != list.end(); };
    // Exits go out before enters, and nodes in both lists get neither. From button A to button B
    // in the same panel, A gets Exit, B gets Enter and the panel nothing.
    for (const Ref<Node>& node : before)
        if (node && !in(now, node)) Send(node.Get(), PointerKind::Exit, pointer.event);
    for (const Ref<Node>& node : now)
        if (node && !in(before, node)) Send(node.Get(), PointerKind::Enter, pointer.event);
}

void Pointers::Press(Pointer& pointer) {
    PointerEvent& event = pointer.event;
    pointer.down = pointer.present = true;
    event.pressPosition = event.position;
    // MoveTo has just counted the way to this place as movement, for a new finger from the zero
    // position. A press starts without any.
    event.movement = {};
    event.dragging = false;
    Hover(pointer);
    Ref<Node> over = event.over;
    // If nothing here can be selected, this passes null and so deselects the current node.
    Select(HandlerAt(over.Get(), PointerKind::Select));
    pointer.clickTarget = HandlerAt(over.Get(), PointerKind::Click);
    Node* pressed = SendUp(over.Get(), PointerKind::Down, event);
    // A node that handles only clicks still counts as pressed, so it sinks or is released like the
    // others as far as `pressed` decides it.
    event.pressed = pressed ? Ref<Node>(pressed) : pointer.clickTarget;
    event.dragged = HandlerAt(over.Get(), PointerKind::Drag);
    if (!event.dragged) return;
    // Remembered to tell a press that a PossibleDrag handler took away, as ScrollView does, from
    // one that never was.
    const bool presses = event.pressed.Get() != nullptr;
    Send(event.dragged.Get(), PointerKind::PossibleDrag, event);
    if (presses && !event.pressed) pointer.clickTarget = nullptr;   // the press has only stopped a list
}

void Pointers::MoveTo(Pointer& pointer, Vec2 position) {
    PointerEvent& event = pointer.event;
    event.movement = position - event.position;
    event.position = position;
    // A finger that rests sends neither Move nor Drag. Press and Release therefore call Hover
    // themselves.
    if (event.movement == Vec2{}) return;
    Hover(pointer);
    SendUp(event.over.Get(), PointerKind::Move, event);
    if (!pointer.down || !event.dragged) return;
    if (!event.dragging) {
        // Pixels per canvas unit. At 2 pixels per unit, a drag starts 32 pixels from where the
        // press began.
        float unit = Screen::Instance().Size().y / Screen::CanvasHeight;
        if ((position - event.pressPosition).Length() < dragStart * unit) return;
        event.dragging = true;
        Send(event.dragged.Get(), PointerKind::BeginDrag, event);
        // A node that is both pressed and dragged, such as a scroll bar, keeps its press and gets
        // its Up in Release.
        if (event.dragged != event.pressed) {
            // A list is being dragged, so the button under the finger loses its press.
            Send(event.pressed.Get(), PointerKind::Up, event);
            event.pressed = pointer.clickTarget = nullptr;
        }
    }
    // The movement that starts the drag also sends its first Drag, at the same position as
    // BeginDrag.
    Send(event.dragged.Get(), PointerKind::Drag, event);
}

// Records this click as the last one, with an infinite time that the next Step lowers to its own.
// If that Step runs at 10.4, a click on another node nearby at 10.8 is 0.4 seconds later and
// counts as the second half.
bool Pointers::BeganElsewhere(Node& clicked, Vec2 position) {
    constexpr float near = 40;
    float unit = Screen::Instance().Size().y / Screen::CanvasHeight;
    double now = Clock::Instance().RealTime();
    LastClick before = std::exchange(last, {Ref<Node>(&clicked), position, INFINITY});
    return before.node != &clicked && now - before.time < doubleClickTime && (position - before.position).Length() < near * unit;
}

static bool IsStillAt(Vec2 pixel, const Ref<Node>& clicked) {
    std::vector<Screen::Hit> hits = Screen::Instance().HitsAt(pixel);
    return clicked && !hits.empty() && Pointers::HandlerAt(&hits.front().graphic->Owner(), PointerKind::Click) == clicked;
}

void Pointers::Release(Pointer& pointer) {
    PointerEvent& event = pointer.event;
    // An Up without a Down before it does nothing.
    if (!std::exchange(pointer.down, false)) return;
    Hover(pointer);
    Send(event.pressed.Get(), PointerKind::Up, event);
    Node* clicked = HandlerAt(event.over.Get(), PointerKind::Click);
    // The click needs the same node at press and release: sliding off cancels it, and so does
    // dragging a list, which clears the target.
    if (clicked && pointer.clickTarget == clicked) {
        // Copied first, because BeganElsewhere overwrites `last`.
        LastClick before = last;
        event.beganElsewhere = BeganElsewhere(*clicked, event.position);
        // Ignores a second tap on something that the first one has just opened under the finger: the player hasn't seen it yet.
        // If the first node is still in its place, nothing was opened.
        bool justOpened = event.beganElsewhere && Clock::Instance().RealTime() - before.time < unseen && !IsStillAt(before.position, before.node);
        // The dropped click leaves no trace, so a third tap is still measured from the first.
        if (justOpened) last = before;
        else Send(clicked, PointerKind::Click, event);
    }
    if (event.dragging) Send(event.dragged.Get(), PointerKind::EndDrag, event);
    event.pressed = event.dragged = pointer.clickTarget = nullptr;
    event.dragging = false;
    // Finger 0 stays present after its release, so it keeps hovering and Step doesn't drop it.
    if (event.finger == 0) return;
    pointer.present = false;   // a lifted finger is over nothing
    Hover(pointer);
}

void Pointers::Step(const std::vector<Input::Event>& events) {
    // What the last click has done was first seen after its frame, which may have taken long: it had to open a window.
    last.time = std::min(last.time, Clock::Instance().RealTime());
    for (const Input::Event& event : events) {
        Pointer& pointer = Of(event.finger);
        // Moving comes first, so that the action below happens at the event's own position.
        MoveTo(pointer, event.position);
        if (event.action == Input::Action::Down) Press(pointer);
        if (event.action == Input::Action::Up) Release(pointer);
        if (event.action == Input::Action::Wheel) {
            pointer.event.wheel = event.wheel;
            SendUp(pointer.event.over.Get(), PointerKind::Wheel, pointer.event);
        }
    }
    // Nodes may have moved under a pointer that rests.
    for (size_t i = 0; i < pointers.size(); ++i) Hover(*pointers[i]);
    // Dropped only after all events, so a finger that is lifted and put down again within the
    // frame keeps its Pointer.
    std::erase_if(pointers, [](auto& pointer) { return !pointer->present; });
}
