// A view onto content larger than itself, moved by finger, wheel, scroll bar or code.
#pragma once

#include "engine/ui/Controls.h"

// The part of the content that is seen: a handle of that size along the bar. It goes away while everything is seen.
class ScrollBar : public Control {
public:
    ColumnList Columns() const override;
    Signal<float> Changed;

    float Value() const { return value; }                 // 0 left or bottom, 1 right or top
    float Size() const { return part; }
    void Set(float wanted);                               // clamped; reports only a change
    void SetQuietly(float wanted, float size);

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, PointerEvent& event) override;

protected:
    void Created() override;

private:
    void Show();
    float value = 0, part = 1;
    bool vertical = true;
    Ref<Node> handle;
    float grip = 0;                                       // where the finger holds the handle
};

enum class ScrollEdge { Elastic, Clamped, Free };

// What moves is its content, which is anchored to the edge where it begins. A list that grows and begins at the top:
//
//     <scroll name="List" size="400 600">
//       <column name="Rows" anchor="wide top" pivot="top" fit="height"/>
//     </scroll>
//
// While the content is smaller than the view it rests at that edge: one for chats is anchored at the bottom, with its pivot.
// A graphic that draws nothing, so that the finger gets hold of it between the things in it, too.
class ScrollView : public Graphic, public PointerHandler {
public:
    ScrollView() { taps = true; }
    ColumnList Columns() const override;
    Signal<Vec2> Changed;                                 // its position, in the late step, whoever moved or resized the content

    // The first child, unless a template or SetContent names another.
    Node* Content() const { return content ? content.Get() : Owner().Child(0); }
    void SetContent(Node* value) { content = value; }
    Node& Viewport() const { return viewport ? *viewport : Owner(); }
    void SetDirections(bool across, bool up);
    bool Horizontal() const { return horizontal; }
    bool Dragging() const { return dragging; }
    void Stop() { velocity = {}; }                        // no coasting, no spring

    // For each direction 0 is left or bottom, 1 right or top. Beyond that it springs back. While the content fits into the view
    // this is where it rests, and cannot be set.
    Vec2 Position() const;
    void SetPosition(Vec2 part);
    void SetHorizontal(float part) { SetPosition({part, Position().y}); }
    void SetVertical(float part) { SetPosition({Position().x, part}); }
    // Moves the content, and a drag goes on from there: for when things before the view have become longer or shorter.
    void Shift(Vec2 by);

    // Tables extend these.
    virtual void BeginDrag(PointerEvent& event);
    virtual void Drag(PointerEvent& event);
    virtual void EndDrag(PointerEvent& event);
    virtual void Wheel(PointerEvent& event);

    bool Handles(PointerKind kind) const override;
    void OnPointer(PointerKind kind, PointerEvent& event) override;
    void Build(Batches&, const Matrix&, Color) override {}

protected:
    void Created() override;
    void OnDisabled() override;
    void LateStep() override;

private:
    Rect ContentArea() const;                             // in the viewport's space
    Vec2 Rest() const;                                    // the edges that the content is anchored to, as a Position
    Vec2 Beyond(Vec2 moved = {}) const;                   // what the content lacks to fill the view, after a move
    bool PointerAt(const PointerEvent& event, Vec2& at) const;
    void MoveContent(Vec2 to);
    void UpdateBars();

    Ref<Node> content, viewport;
    Ref<ScrollBar> horizontalBar, verticalBar;
    bool horizontal = false, vertical = true;
    bool inertia = true;                                  // it coasts when the finger lets go
    ScrollEdge edge = ScrollEdge::Elastic;

    bool dragging = false;
    Vec2 velocity, lastContent, grabbedAt, contentAtGrab;
    Rect lastArea, lastView;
};
