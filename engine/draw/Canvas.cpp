/*
 * Tells where a node stands in the drawing order, how opaque it is and whether it takes input, by
 * walking from the node up through its parents. A change of a canvas's layer, order or override
 * goes to the scene as StructureChanged. Canvas::Of and the two CanvasGroup functions store
 * nothing and walk again on each call.
 */
#include "engine/draw/Canvas.h"

#include "engine/core/Log.h"
#include "engine/core/Scene.h"
#include "engine/draw/Screen.h"

#include <fmt/ranges.h>

COMPONENT(Canvas)
COMPONENT(CanvasGroup)
COMPONENT(Mask)
COLUMNS(Canvas, layer, order, override, taps)
COLUMNS(CanvasGroup, Alpha, Interactable, BlocksTaps)
COLUMNS(Mask, Left, Bottom, Right, Top)

static constexpr std::string_view layers[] = {"Scene", "Windows", "Flying", "Guides", "Overlays", "Sheets"};

// For an empty or unknown name std::find gives the end, 6, and 6 % 6 is 0: "Scene".
int Canvas::LayerIndex() const { return static_cast<int>(std::find(std::begin(layers), std::end(layers), layer) - layers) % std::size(layers); }

void Canvas::SetLayer(const std::string& value) {
    if (!value.empty() && std::find(std::begin(layers), std::end(layers), value) == std::end(layers)) {
        Log::Error("{}: layer=\"{}\" is not one of: {}", Owner().Path(), value, fmt::join(layers, " "));
        return;
    }
    layer = value;
    Scene::Instance().StructureChanged();
}

void Canvas::Started() { SetLayer(layer); }   // logs it if there is no such layer

void Canvas::SetOrder(int value) {
    if (order == value) return;
    order = value;
    Scene::Instance().StructureChanged();
}

void Canvas::SetOverride(bool value) {
    if (override == value) return;
    override = value;
    Scene::Instance().StructureChanged();
}

void Canvas::Created() { Screen::Instance().Fit(*this); }
void Canvas::OnEnabled() { Screen::Instance().Fit(*this); }

Canvas* Canvas::Of(const Node& node) {
    for (const Node* at = &node; at; at = at->Parent()) {
        Canvas* canvas = at->Get<Canvas>();
        // True for an Override canvas with another one above it, and for a plain one with none
        // above. Others are passed over.
        if (canvas && canvas->override == (at->Parent() && at->Parent()->GetAbove<Canvas>())) return canvas;
    }
    return nullptr;
}

float CanvasGroup::AlphaOf(const Node& node) {
    float alpha = 1;
    for (const Node* at = &node; at; at = at->Parent()) {
        CanvasGroup* group = at->Get<CanvasGroup>();
        // A disabled group counts as 1; 0.5 within 0.5 gives 0.25.
        if (group && group->Enabled()) alpha *= group->Alpha;
    }
    return alpha;
}

bool CanvasGroup::InteractableAt(const Node& node) {
    for (const Node* at = &node; at; at = at->Parent()) {
        CanvasGroup* group = at->Get<CanvasGroup>();
        if (group && group->Enabled() && !group->Interactable) return false;
    }
    return true;
}

Rect Mask::Area() const {
    Rect all = Owner().Rect();
    return {all.low + Vec2{Left, Bottom}, all.high - Vec2{Right, Top}};
}
