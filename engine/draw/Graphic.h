// The base of all that can be seen. It is drawn if there is a canvas above; later nodes are drawn over earlier ones.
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
    // Draws it with half its alpha, to show that something is locked; Tint doesn't change.
    void SetPale(bool value) { pale = value; }
    bool TakesTaps() const { return taps; }
    void SetTakesTaps(bool value);

    // Draws it just before another graphic of the same canvas, wherever both are in the tree: a guest behind a table. Null
    // ends this.
    void SetBehind(Ref<Graphic> cover);

    // Adds the quads to draw. `toPixels` maps the node's space to the target's pixels (y down); `color` is the tint with the
    // alpha of all groups above. Called each frame while it is visible.
    virtual void Build(Batches& batches, const Matrix& toPixels, Color color) = 0;
    // The part of the node's space that it may draw on. If that is outside the screen or mask, Build isn't called.
    virtual Rect Bounds() const { return Owner().Rect(); }
    virtual bool Hit(Vec2 point) const { return Owner().Rect().Contains(point); }
    // The size of the content, for layouts; 0 = none. The width is asked for first.
    virtual float PreferredWidth() { return 0; }
    virtual float PreferredHeight(float /*width*/) { return 0; }

protected:
    // Each graphic must list this and `taps` in its COLUMNS.
    Color color;
    bool alwaysBuilds = false;   // Build is always called, since it checks by itself what is visible
    bool pale = false;

private:
    friend class Screen;
    Ref<Graphic> cover;        // the graphic that this is drawn just before
};
