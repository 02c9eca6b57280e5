// Taps, drags and selections, as nodes get them.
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
    Vec2 position;            // pixels, y down
    Vec2 movement;            // since the last event
    Vec2 pressPosition;
    Vec2 wheel;
    Ref<Node> over;           // the front hit
    Ref<Node> pressed;        // who got the press
    Ref<Node> dragged;        // who gets the drag
    bool dragging = false;
    bool strays = false;      // a click: the second half of a double click whose first half something else got
};

// A component that wants pointer events. Each event goes to the nearest node, from the hit upwards, that handles its kind,
// there to all its handlers, and no further. Enter and Exit go to every node that the pointer comes over or leaves.
class PointerHandler {
public:
    virtual ~PointerHandler() = default;
    virtual bool Handles(PointerKind kind) const = 0;
    virtual void OnPointer(PointerKind kind, PointerEvent& event) = 0;
};

// Decides for graphics on its node and below, up to the next canvas with a place of its own, whether a point hits them.
class TapFilter {
public:
    virtual ~TapFilter() = default;
    virtual bool Takes(Vec2 pixel) = 0;
};

class Pointers : public Service<Pointers> {
public:
    // All that a tap at this point could reach, front to back.
    std::vector<Screen::Hit> HitsAt(Vec2 pixel);

    static Node* HandlerAt(Node* node, PointerKind kind);                        // the nearest at or above
    static void Send(Node* node, PointerKind kind, PointerEvent& event);         // to this node alone
    static Node* SendUp(Node* node, PointerKind kind, PointerEvent& event);      // to the nearest; returns who got it

    Node* Selected() const { return selected.Get(); }
    void Select(Node* node);

    void Step(const std::vector<Input::Event>& events);

    static constexpr double doubleClick = 0.5;                                   // seconds in which a second click belongs to the first

private:
    struct Pointer {
        PointerEvent event;
        std::vector<Ref<Node>> entered;   // from the hit upwards
        Ref<Node> clicks;                 // who would get the click
        bool down = false, present = true;
    };
    struct LastClick {
        Ref<Node> node;
        Vec2 position;
        double time = -doubleClick;
    };
    bool Strays(Node& clicked, Vec2 position);
    std::vector<Screen::Hit> HitsUnsunk(Vec2 pixel);
    Pointer& Of(int finger);
    void Hover(Pointer& pointer);
    void Press(Pointer& pointer);
    void MoveTo(Pointer& pointer, Vec2 position);
    void Release(Pointer& pointer);

    std::vector<std::unique_ptr<Pointer>> pointers;
    LastClick last;
    Ref<Node> selected;
};
