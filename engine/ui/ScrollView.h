// A view onto content larger than itself, moved by finger, wheel, scroll bar or code.
#pragma once

#include "engine/ui/Controls.h"

// Shows which part of the content is visible, by a handle of that size. The bar is hidden while everything is visible.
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

enum class ScrollEdge { Elastic, Clamped, Free };         // beyond its ends, the content springs back, cannot be moved there, or stays

// It moves its content, which is anchored to the edge where it begins. This list begins at the top and grows with its rows:
//
//     <scroll name="List" size="400 600">
//       <column name="Rows" anchor="wide top" pivot="top" fit="height"/>
//     </scroll>
//
// Content that is smaller than the view rests at that edge: for a chat, anchor and pivot are at the bottom.
// The view is a graphic that draws nothing, so that a finger can also drag it between the things in it.
class ScrollView : public Graphic, public PointerHandler {
public:
    ScrollView() { taps = true; }
    ColumnList Columns() const override;
    Signal<Vec2> Changed;                                 // Position, in the late step, whatever moved or resized the content

    // The first child, unless a template or SetContent names another.
    Node* Content() const { return content ? content.Get() : Owner().Child(0); }
    void SetContent(Node* value) { content = value; }
    Node& Viewport() const { return viewport ? *viewport : Owner(); }
    void SetDirections(bool across, bool up);
    bool Horizontal() const { return horizontal; }
    bool Dragging() const { return dragging; }
    void Stop() { velocity = {}; }                        // ends coasting
    bool TooFastToAim() const { return velocity.Length() > 500; }   // a press then only stops the list

    // In each direction, 0 is left or bottom, 1 right or top; for what is beyond, see ScrollEdge. While the content fits into the view,
    // this is where it rests, and can't be set.
    Vec2 Position() const;
    void SetPosition(Vec2 part);
    void SetHorizontal(float part) { SetPosition({part, Position().y}); }
    void SetVertical(float part) { SetPosition({Position().x, part}); }
    // Moves the content, and a drag goes on from there: for when what is before the visible part has changed its length.
    void Shift(Vec2 by);

    // Tables override these.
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
    Vec2 RestingPosition() const;                         // the edges that the content is anchored to, as a Position
    Vec2 Overscroll(Vec2 moved = {}) const;               // how far the content must move back into bounds, once moved by `moved`
    bool PointerAt(const PointerEvent& event, Vec2& at) const;
    void MoveContent(Vec2 to);
    void UpdateBars();

    Ref<Node> content, viewport;
    Ref<ScrollBar> horizontalBar, verticalBar;
    bool horizontal = false, vertical = true;
    bool inertia = true;                                  // it coasts when the finger lets go
    ScrollEdge edge = ScrollEdge::Elastic;

    bool dragging = false;
    int finger = 0;                                       // that drags: the last one that began
    Vec2 velocity, lastContent, grabbedAt, contentAtGrab;
    Rect lastArea, lastView;
};
