#include "engine/core/LayoutGroup.h"

#include "engine/core/Scene.h"

template <>
struct ColumnValue<Padding> {
    static bool Read(Padding& out, Json value, ReadContext& context) {
        std::string text = value.AsPlainText();
        float n[4];
        if (ReadNumbers(text, n, 1)) out = {n[0], n[0], n[0], n[0]};
        else if (ReadNumbers(text, n, 2)) out = {n[0], n[1], n[0], n[1]};
        else if (ReadNumbers(text, n, 4)) out = {n[0], n[1], n[2], n[3]};
        else return context.Fail("is not 1, 2 or 4 numbers");
        return true;
    }
    static void Write(const Padding& member, std::string& out) {
        AppendJson(out, fmt::format("{} {} {} {}", member.left, member.bottom, member.right, member.top));
    }
};

// Templates write <row>, <column> and <grid>.
static const ComponentRegistry::Entry row("Row", []() -> Component* { return new RowGroup; });
static const ComponentRegistry::Entry column("Column", []() -> Component* { return new ColumnGroup; });
static const ComponentRegistry::Entry grid("Grid", []() -> Component* { return new GridGroup; });
COMPONENT(IgnoredByLayout)
COLUMNS(LineGroup, padding, spacing, align, valign, stretch, fit)
COLUMNS(GridGroup, padding, spacing, align, valign, fit, cell, columns)

static float Side(Vec2 size, Axis axis) { return axis == Axis::Width ? size.x : size.y; }

static bool Ignored(const Node& node) {
    auto* mark = node.Get<IgnoredByLayout>();
    return mark && mark->Enabled();
}

void IgnoredByLayout::NotifyGroup() {
    if (!Owner().Parent()) return;
    if (auto* group = Owner().Parent()->Get<LayoutGroup>()) group->Changed();
}

// ---- What all groups share

LayoutGroup* LayoutGroup::Of(const Node& node) {
    LayoutGroup* group = node.Parent() ? node.Parent()->Get<LayoutGroup>() : nullptr;
    return group && group->Running() && !Ignored(node) ? group : nullptr;
}

void LayoutGroup::SetSpacing(Vec2 value) {
    if (spacing == value) return;
    spacing = value;
    Changed();
}

void LayoutGroup::ChildResized() {
    if (!arranging) Changed();
}

void LayoutGroup::Resized() {
    if (!BeingSized()) Changed();
}

void LayoutGroup::Collect() {
    uint32_t now = Scene::Instance().StructureVersion();
    if (structure == now) return;
    structure = now;
    cells.clear();
    static constexpr Vec2 corner{0, 1};   // anchor of all children, so that they don't move when the group is resized
    for (Node* child : Owner().Children()) {
        if (!child->Active() || Ignored(*child)) continue;
        if (child->AnchorLow() != corner || child->AnchorHigh() != corner) {
            Vec2 size = child->Size();
            child->SetAnchors(corner, corner);
            child->SetSize(size);
        }
        auto* part = child->Get<LayoutPart>();
        cells.push_back({child, part && part->Self().Enabled() ? part : nullptr, {}});
    }
}

void LayoutGroup::FindSizes(Axis axis) {
    bool before = std::exchange(arranging, true);
    Collect();
    for (Cell& cell : cells) {
        float& size = axis == Axis::Width ? cell.size.x : cell.size.y;
        if (cell.part && Has(cell.part->fit, axis)) size = cell.part->Wanted(axis);
        else size = Has(stretch, axis) ? 0 : Side(cell.node->Size(), axis);
    }
    arranging = before;
}

float LayoutGroup::Content(Axis axis) {
    FindSizes(axis);
    return Measure(axis) + (axis == Axis::Width ? padding.left + padding.right : padding.top + padding.bottom);
}

void LayoutGroup::Arrange(Axis axis) {
    FindSizes(axis);
    bool before = std::exchange(arranging, true);
    Place(axis, axis == Axis::Width ? Owner().Size().x - padding.left - padding.right : Owner().Size().y - padding.top - padding.bottom);
    arranging = before;
}

float LayoutGroup::SpaceBefore(Axis axis, float spare) const {
    return spare * static_cast<float>(axis == Axis::Width ? static_cast<int>(align) : static_cast<int>(valign)) / 2;
}

void LayoutGroup::Put(const Cell& cell, Axis axis, float size, float from) {
    Node& node = *cell.node;
    if (cell.part) cell.part->SetSize(axis, size);
    else if (Side(node.Size(), axis) != size) node.SetSize(axis == Axis::Width ? Vec2{size, node.Size().y} : Vec2{node.Size().x, size});
    Vec2 place = node.Anchored();
    if (axis == Axis::Width) place.x = padding.left + from + size * node.Pivot().x;
    else place.y = -(padding.top + from + size * (1 - node.Pivot().y));
    node.SetAnchored(place);
    if (cell.part) cell.part->ArrangeOnce(axis);
}

// ---- Rows and columns

float LineGroup::Measure(Axis axis) const {
    float sum = 0, largest = 0;
    for (const Cell& cell : cells) {
        float size = Side(cell.size, axis);
        sum += size;
        largest = std::max(largest, size);
    }
    return axis == along ? sum + Side(spacing, axis) * static_cast<float>(std::max<size_t>(cells.size(), 1) - 1) : largest;
}

void LineGroup::Place(Axis axis, float room) {
    bool fills = Has(stretch, axis);
    if (axis != along) {
        for (const Cell& cell : cells) {
            float size = fills ? room : Side(cell.size, axis);
            Put(cell, axis, size, SpaceBefore(axis, room - size));
        }
        return;
    }
    float spare = room - Measure(axis);
    float share = fills && spare > 0 && !cells.empty() ? spare / static_cast<float>(cells.size()) : 0;
    float at = share > 0 ? 0 : SpaceBefore(axis, spare);
    for (const Cell& cell : cells) {
        float size = Side(cell.size, axis) + share;
        Put(cell, axis, size, at);
        at += size + Side(spacing, axis);
    }
}

// ---- Grids

void GridGroup::SetCell(Vec2 size) {
    cell = size;
    Changed();
}

void GridGroup::SetColumns(int count) {
    columns = count;
    Changed();
}

int GridGroup::CellsPerRow(float room) const {
    return columns > 0 ? columns : std::max(1, static_cast<int>((room + spacing.x + 0.01f) / (cell.x + spacing.x)));
}

int GridGroup::CellsInFirstRow() const {
    int count = std::max(static_cast<int>(cells.size()), 1);
    return Has(fit, Axis::Width) && columns <= 0 ? count : std::min(count, CellsPerRow(Owner().Size().x - padding.left - padding.right));
}

float GridGroup::Measure(Axis axis) const {
    if (cells.empty()) return 0;
    int across = CellsInFirstRow();
    int count = axis == Axis::Width ? across : (static_cast<int>(cells.size()) + across - 1) / across;
    return static_cast<float>(count) * (Side(cell, axis) + Side(spacing, axis)) - Side(spacing, axis);
}

void GridGroup::Place(Axis axis, float room) {
    float start = SpaceBefore(axis, room - Measure(axis));
    int across = CellsInFirstRow();
    for (int i = 0; i < static_cast<int>(cells.size()); ++i) {
        int place = axis == Axis::Width ? i % across : i / across;
        Put(cells[i], axis, Side(cell, axis), start + static_cast<float>(place) * (Side(cell, axis) + Side(spacing, axis)));
    }
}
