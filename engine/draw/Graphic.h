// What can be seen on a node. It is drawn when a canvas is above it; later nodes lie above earlier ones.
#pragma once

#include "engine/core/Color.h"
#include "engine/core/Node.h"

class Batches;

class Graphic : public Component {
public:
    Graphic() { role = Role::Graphic; }

    Color Tint() const { return color; }
    void SetTint(Color value) { color = value; }
    void SetAlpha(float alpha) { color.a = alpha; }
    // Drawn half as strong, as what is locked; its tint stays its own.
    void SetPale(bool value) { pale = value; }
    bool TakesTaps() const { return taps; }
    void SetTakesTaps(bool value);

    // Draws it just before another picture of the same canvas, wherever it stands in the tree: a guest behind a table. None
    // takes it back.
    void SetBehind(Ref<Graphic> cover);

    // Adds its quads. `toPixels` leads from the node's space to the target's pixels (y down); `color` is the tint with the
    // alpha of all groups above. Called each frame while it is seen.
    virtual void Build(Batches& batches, const Matrix& toPixels, Color color) = 0;
    // The part of the node's space that it may draw on; what lies outside the screen or a mask is not built.
    virtual Rect Bounds() const { return Owner().Rect(); }
    virtual bool Hit(Vec2 point) const { return Owner().Rect().Contains(point); }
    // Content sizes for layout; 0 = no wish. The width is asked for first.
    virtual float PreferredWidth() { return 0; }
    virtual float PreferredHeight(float /*width*/) { return 0; }

protected:
    // Name this in the COLUMNS of each graphic, and `taps`.
    Color color;
    bool light = false;        // Build finds out by itself whether it is seen: nobody need ask before
    bool pale = false;

private:
    friend class Screen;
    Ref<Graphic> cover;        // what it is drawn just before
};
