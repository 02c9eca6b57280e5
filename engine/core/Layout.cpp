#include "engine/core/Layout.h"

#include "engine/core/LayoutGroup.h"

void LayoutPart::Forget() {
    measured[0] = measured[1] = arranged[0] = arranged[1] = false;
}

void LayoutPart::Changed() {
    Forget();
    if (waiting || !Self().Running()) return;
    waiting = true;
    Layout::Instance().changed.push_back({&Self(), this});
}

float LayoutPart::Wanted(Axis axis) {
    auto side = static_cast<size_t>(axis);
    float width = Self().Owner().Size().x;
    if (measured[side] && (axis == Axis::Width || measuredAt == width)) return wanted[side];
    if (axis == Axis::Height) measuredAt = width;
    measured[side] = true;
    return wanted[side] = Content(axis);
}

void LayoutPart::SetSize(Axis axis, float size) {
    Node& node = Self().Owner();
    if ((axis == Axis::Width ? node.Size().x : node.Size().y) == size) return;
    arranged[static_cast<size_t>(axis)] = arranged[1] = false;   // heights may follow from widths
    beingSized = true;
    if (axis == Axis::Width) node.SetWidth(size);
    else node.SetHeight(size);
    beingSized = false;
}

void LayoutPart::ArrangeOnce(Axis axis) {
    if (!std::exchange(arranged[static_cast<size_t>(axis)], true)) Arrange(axis);
}

void LayoutPart::Settle() {
    for (Axis axis : {Axis::Width, Axis::Height}) {
        if (Has(fit, axis)) SetSize(axis, Wanted(axis));
        ArrangeOnce(axis);
    }
}

void Layout::Now() {
    Layout& layout = Instance();
    // Arranging may resize further groups, and hooks may change texts. The limit is for what never settles.
    for (int i = 0; !layout.changed.empty() && i < 16; ++i) layout.Run();
}

void Layout::Run() {
    ++round;
    std::vector<Entry> tops;
    for (Entry& entry : std::exchange(changed, {})) {
        if (!entry.component) continue;
        entry.part->waiting = false;
        if (entry.component->Running()) Climb(entry.part, tops);
    }
    for (Entry& top : tops)
        if (top.component) top.part->Settle();
}

// Finds the outermost group whose size or order depends on the part; the part itself if there is none.
void Layout::Climb(LayoutPart* part, std::vector<Entry>& tops) {
    for (;;) {
        if (std::exchange(part->round, round) == round) return;   // already visited in this round
        Node& node = part->Self().Owner();
        LayoutGroup* group = part->fit == Axes::None ? nullptr : LayoutGroup::Of(node);
        if (!group) break;
        group->Forget();
        part = group;
    }
    tops.push_back({&part->Self(), part});
}
