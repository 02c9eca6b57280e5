// Nothing is drawn without a canvas on its node or above. Groups and masks affect all that is below, groups also their own node.
#pragma once

#include "engine/core/Node.h"

#include <string>

// Everything below a canvas is drawn. One without another canvas above it covers the screen: it is 750 units high on every screen,
// and its width follows. Inside another canvas it does nothing unless `Override` gives it its own place in the drawing order. With
// `Override` it keeps its size, and outside another canvas it is only drawn in pictures of it.
class Canvas : public Component {
public:
    Canvas() {
        role = Role::Canvas;
        taps = true;
    }
    ColumnList Columns() const override;

    // From back to front: "Scene", "Windows", "Flying", "Guides", "Overlays", "Sheets". Empty: that of the canvas above, or "Scene".
    void SetLayer(const std::string& value);
    const std::string& Layer() const { return layer; }
    int LayerIndex() const;
    void SetOrder(int value);                 // within the layer
    int Order() const { return order; }
    void SetOverride(bool value);
    bool Override() const { return override; }
    bool TakesTaps() const { return taps; }
    void SetTakesTaps(bool value) { taps = value; }

    // The nearest one, here or above, that has its own place in the drawing order; null if there is none.
    static Canvas* Of(const Node& node);

protected:
    void Started() override;
    void Created() override;
    void OnEnabled() override;                // the screen's size may have changed since

private:
    friend class Screen;
    std::string layer;
    int order = 0;
    bool override = false;
};

// Fades or locks everything below it. Groups inside each other add up.
class CanvasGroup : public Component {
public:
    CanvasGroup() { role = Role::Group; }
    ColumnList Columns() const override;

    float Alpha = 1;
    bool Interactable = true;       // false: controls below ignore the player
    bool BlocksTaps = true;         // false: taps pass through everything below

    static float AlphaOf(const Node& node);
    static bool InteractableAt(const Node& node);
};

// Everything below is drawn and tapped only inside this node's rectangle, which must not be rotated.
class Mask : public Component {
public:
    Mask() { role = Role::Mask; }
    ColumnList Columns() const override;
    // Moves the edges inwards (left, bottom, right, top).
    float Left = 0, Bottom = 0, Right = 0, Top = 0;
    Rect Area() const;
};
