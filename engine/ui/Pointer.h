// Sends taps, drags and selections to nodes.
#pragma once

#include "engine/core/Node.h"
#include "engine/core/PerRun.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Input.h"

enum class PointerKind : uint8_t {
    Enter, Exit, Down, Up, Click, PossibleDrag, BeginDrag, Drag, EndDrag, Wheel, Select, Deselect, Submit, Move
};

struct PointerEvent {
    int finger = 0;
    Vec2 position;                 // pixels, y down
    Vec2 movement;                 // since the last event
    Vec2 pressPosition;
    Vec2 wheel;
    Ref<Node> over;                // the node in front at this position
    Ref<Node> pressed;
    Ref<Node> dragged;
    bool dragging = false;
    bool beganElsewhere = false;   // for clicks: the second half of a double click that began on something else
};

// An interface for components that want pointer events. Each goes to the nearest node, from the hit upwards, that handles its kind:
// to all handlers there, and no further. Enter and Exit go to every node that the pointer enters or leaves; Up and drags go to the nodes on
// which the press began.
class PointerHandler {
public:
    virtual ~PointerHandler() = default;
    virtual bool Handles(PointerKind kind) const = 0;
    virtual void OnPointer(PointerKind kind, PointerEvent& event) = 0;
};

// Decides whether a point hits the graphics on its node and below, up to the next canvas with its own place in the drawing order.
class TapFilter {
public:
    virtual ~TapFilter() = default;
    virtual bool Takes(Vec2 pixel) = 0;
};

class Pointers : public Service<Pointers> {
public:
    // Everything that a tap at this point could reach, front to back.
    std::vector<Screen::Hit> HitsAt(Vec2 pixel);

    static Node* HandlerAt(Node* node, PointerKind kind);                        // the nearest at `node` or above
    static void Send(Node* node, PointerKind kind, PointerEvent& event);         // to this node alone
    static Node* SendUp(Node* node, PointerKind kind, PointerEvent& event);      // to the nearest; returns that

    Node* Selected() const { return selected.Get(); }
    void Select(Node* node);

    void Step(const std::vector<Input::Event>& events);
    void Wait(float seconds) { last.time -= seconds; }                           // before a frame in which the game's clock stands still

    static constexpr double doubleClickTime = 0.5;                               // seconds within which a second click belongs to the first

private:
    struct Pointer {
        PointerEvent event;
        std::vector<Ref<Node>> entered;   // from the hit upwards
        Ref<Node> clickTarget;            // the node that would get the click
        bool down = false, present = true;
    };
    struct LastClick {
        Ref<Node> node;
        Vec2 position;
        double time = -doubleClickTime;   // when the player first saw what it has done; until then infinite
    };
    bool BeganElsewhere(Node& clicked, Vec2 position);
    std::vector<Screen::Hit> HitsIgnoringPress(Vec2 pixel);
    Pointer& Of(int finger);
    void Hover(Pointer& pointer);
    void Press(Pointer& pointer);
    void MoveTo(Pointer& pointer, Vec2 position);
    void Release(Pointer& pointer);

    std::vector<std::unique_ptr<Pointer>> pointers;
    LastClick last;
    Ref<Node> selected;
};
