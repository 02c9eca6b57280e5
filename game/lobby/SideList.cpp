#include "game/lobby/SideList.h"

#include "engine/motion/Tween.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/UiUtils.h"

COMPONENT(SideList)
COLUMNS(SideList, more)

static constexpr float edge = 10;                // free above and below each tile, where badges reach over it

void SideList::Created() {
    scroll = Owner().Get<ScrollView>();
    scroll->SetInertia(false);
    for (Node* child : scroll->Content()->Children())
        if (child->Get<ColumnGroup>()) places.emplace_back(child);
    Keep(scroll->Changed.Add([this](Vec2) { Fit(); }));
    if (more) more->OnClick([this] { Turn(); });
}

void SideList::Step() {
    // A place in which nothing stands would leave a gap.
    for (Ref<Node> place : places)
        if (place) place->GetOrAdd<IgnoredByLayout>().SetEnabled(std::ranges::none_of(place->Children(), &Node::Active));

    ShowNews();

    bool dragging = scroll->Dragging();
    if (!std::exchange(dragged, dragging) || dragging) return;
    std::vector<Tile> tiles = Tiles();
    if (tiles.empty()) return;
    float at = Offset();
    GlideTo(std::ranges::min_element(tiles, {}, [at](const Tile& tile) { return std::abs(tile.top - at); })->top);
}

std::vector<SideList::Tile> SideList::Tiles() const {
    const Node& content = *scroll->Content();
    std::vector<Tile> tiles;
    auto add = [&](const Node& tile) {
        float top = content.Rect().high.y - tile.Map({0, tile.Rect().high.y}, content).y;
        tiles.push_back({&tile, top - edge, top + tile.Size().y + edge});
    };
    for (const Node* child : content.Children()) {
        if (!child->Active()) continue;
        if (!child->Get<ColumnGroup>()) add(*child);
        else for (const Node* tile : child->Children()) if (tile->Active()) add(*tile);
    }
    return tiles;
}

void SideList::Fit() {
    float size = CommonUtils::GetUISizeScale(), room = size < 0.85f ? 605 : size < 0.95f ? 520 : 445;
    float all = scroll->Content()->Size().y, seen = all;
    if (all > room) {
        seen = 0;
        for (const Tile& tile : Tiles())
            if (tile.bottom <= room) seen = std::max(seen, tile.bottom);
    }
    Owner().SetHeight(seen);
    if (!more) return;
    Node& arrow = more->Owner();
    arrow.SetActive(all > seen + 1);
    arrow.SetLocal({arrow.Local().x, Owner().Local().y + Owner().Rect().low.y - 2});
    arrow.Child(0)->SetRotation(Offset() > all - seen - edge ? 90 : 270);
}

static bool HasNews(const Node& node) {
    return node.Active() && (node.Tag() == "News" || std::ranges::any_of(node.Children(), [](const Node* child) { return HasNews(*child); }));
}

void SideList::ShowNews() {
    if (!more || !more->Owner().Active()) return;
    float from = Offset(), to = from + Owner().Size().y;
    auto calls = [from, to](const Tile& tile) { return (tile.top < from - edge || tile.bottom > to + edge) && HasNews(*tile.node); };
    more->Owner().Find("Badge")->SetActive(std::ranges::any_of(Tiles(), calls));
}

float SideList::Offset() const { return (1 - scroll->Position().y) * std::max(0.0f, scroll->Content()->Size().y - Owner().Size().y); }

void SideList::GlideTo(float offset) {
    float way = scroll->Content()->Size().y - Owner().Size().y;
    if (way <= 0) return;
    auto from = [list = scroll] { return list->Position().y; };
    Tweens::Of(*this).Kill();
    Tween::Value(from, 1 - std::clamp(offset / way, 0.0f, 1.0f), 0.25f, [list = scroll](float part) { list->SetVertical(part); }).On(*this);
}

void SideList::Turn() {
    float end = Offset() + Owner().Size().y;
    if (end > scroll->Content()->Size().y - edge) return GlideTo(0);
    for (const Tile& tile : Tiles())
        if (tile.top >= end - 2 * edge) return GlideTo(tile.top);
}
