#include "game/lobby/SideList.h"

#include "engine/core/LayoutGroup.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/UiUtils.h"
#include "game/world/ClientMgr.h"

COMPONENT(SideList)
COLUMNS(SideList, up, down)

void SideList::Created() {
    scroll = Owner().Get<ScrollView>();
    for (Node* child : scroll->Content()->Children())
        if (child->Get<ColumnGroup>()) places.emplace_back(child);
    Keep(scroll->Changed.Add([this](Vec2) { Fit(); }));
}

// Empty places would leave gaps, so the layout ignores them.
void SideList::Step() {
    for (Ref<Node> place : places)
        if (place) place->GetOrAdd<IgnoredByLayout>().SetEnabled(std::ranges::none_of(place->Children(), &Node::Active));
    if (size != CommonUtils::GetUISizeScale()) Fit();   // the player has resized the window
}

void SideList::Fit() {
    constexpr float little = 20, begun = 50;     // the list grows by `little` before it scrolls; arrows show once `begun` is hidden
    size = CommonUtils::GetUISizeScale();
    float room = up ? 445 : 490;                 // without arrows, the last tile goes on behind the button below it
    if (size < 0.85f) room = up ? 605 : 590;
    else if (size < 0.95f) room = 520;
    // On the map, the button that leads to other worlds lies below the lobby: tiles would cover it and its badge.
    constexpr float worldsButton = 236;          // from the middle of the screen down to its badge
    const ClientMgr& client = ClientMgr::Instance();
    if (!up && client.IsInTheWorld() && client.WorldIdMax() > 1) room = std::min(room, Owner().Local().y + worldsButton / size);
    float all = scroll->Content()->Size().y;
    float seen = all > room + little ? room : all;
    float above = (1 - scroll->Position().y) * (all - seen);
    Owner().SetHeight(seen);
    if (!up || !down) return;
    const auto list = Owner().Rect();
    auto show = [&](Node& arrow, bool shown, float edge) {
        arrow.SetActive(shown);
        arrow.SetLocal({arrow.Local().x, Owner().Local().y + edge});
    };
    show(*up, above > begun, list.high.y + 14);
    show(*down, above + begun < all - seen, list.low.y - 14);
}
