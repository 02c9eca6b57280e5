/*
 * Fills a scroll view with just the cells near its visible part and moves nodes that leave it on
 * to other indexes. SetCount anchors the content, works out the cells per line, gives unseen lines
 * an expected length and starts FillView, which also runs after each scroll change. Every round of
 * FillOnce puts away cells out of range, fills missing ones, measures their lines, corrects the
 * content's length and scroll position, and places the cells. Rounds repeat while the total length
 * changes. The flag `filling` keeps this from being entered again while cells are being filled.
 */
#include "game/ui/widgets/LongList.h"

#include "engine/core/Log.h"
#include "engine/ui/Controls.h"
#include "game/ui/UiUtils.h"

static constexpr float viewMargin = 20;   // margin of the view in which cells exist, too: for shadows, and what a mask lets stick out
static constexpr int maxRounds = 20;      // limit of repetitions until the lengths of new cells have settled

// ---- Set-up

void LongList::Created() {
    scroll = Owner().GetAbove<ScrollView>();
    if (!scroll || !scroll->Content()) {
        Log::Error("{} shows nothing: there is no scroll view with content", Owner().Path());
        // A null scroll view turns SetCount, FillView, ScrollTo and IndexAt into calls that do
        // nothing.
        scroll = nullptr;
        return;
    }
    if (auto* group = Content().Get<LayoutGroup>()) AdoptLayout(*group);
    Keep(scroll->Changed.Add([this](Vec2) {
        if (InnerWidth() != innerWidth) return SetCount(count);   // the screen's shape has changed
        OnScrolled();
        FillView();
    }));
}

void LongList::Prepare(ScrollView& scroll) {
    // Reached when the scroll view has no list for this row type yet. A list for another type
    // would go on placing its cells in the same content.
    for (LongList* other : scroll.Owner().GetAll<LongList>()) other->Destroy();
    if (Node* content = scroll.Content()) CommonUtils::DestroyAllChildren(*content);
}

// Takes over the settings of the content's layout group and disables it, since it would need all cells to exist.
void LongList::AdoptLayout(LayoutGroup& group) {
    group.SetEnabled(false);
    grid = dynamic_cast<GridGroup*>(&group);
    // Any group that isn't a row, a grid included, makes a vertical list.
    layout.vertical = !dynamic_cast<RowGroup*>(&group);
    layout.gap = group.Spacing();
    layout.padding = group.GetPadding();
    layout.fillsWidth = Has(group.Stretch(), layout.vertical ? Axis::Width : Axis::Height);
    layout.lineAlign = group.SpaceBefore(layout.vertical ? Axis::Width : Axis::Height, 1);
    if (grid) layout.cellSize = grid->CellSize();
}

// Anchors the content where the list begins. Across the list it fills the view, unless its template already stretches it.
void LongList::AnchorContent() {
    Node& content = Content();
    Vec2 low = content.AnchorLow(), high = content.AnchorHigh(), size = content.SizeDelta(), at = content.Anchored();
    float edge = Along(layout.corner), side = Across(low), otherSide = Across(high);
    // Once anchored, the content passes this test, so later calls of SetCount leave it alone.
    // Going on would set its position along the list to 0 and lose the scroll position.
    if (Along(low) == edge && Along(high) == edge && Along(content.Pivot()) == edge && side != otherSide) return;
    bool wide = side != otherSide;
    content.SetPivot(AlongAcross(edge, wide ? Across(content.Pivot()) : 0.5f));
    content.SetAnchors(AlongAcross(edge, 0), AlongAcross(edge, 1));
    content.SetSizeDelta(AlongAcross(Along(size), wide ? Across(size) : 0));
    content.SetAnchored(AlongAcross(0, wide ? Across(at) : 0));
}

// ---- Lengths and places

float LongList::ViewLength() const { return Along(scroll->Viewport().Size()); }

float LongList::Scrolled() const {
    float at = Along(Content().Anchored());
    // Scrolling moves the content away from the edge where it is anchored: up from the top or
    // right from the right edge is positive, the other two directions are negative. ScrollBy turns
    // the sign back.
    return Along(layout.corner) == 1 ? at : -at;
}

float LongList::MaxScroll() const { return std::max(Along(Content().Size()) - ViewLength(), 0.0f); }

void LongList::ScrollBy(float distance) {
    if (distance != 0) scroll->Shift(AlongAcross(Along(layout.corner) == 1 ? distance : -distance, 0));
}

float LongList::StartPadding() const {
    const Padding& edges = layout.padding;
    if (layout.vertical) return layout.corner.y == 1 ? edges.top : edges.bottom;
    return layout.corner.x == 0 ? edges.left : edges.right;
}

float LongList::InnerWidth() const {
    const Padding& edges = layout.padding;
    return Across(Content().Size()) - (layout.vertical ? edges.left + edges.right : edges.top + edges.bottom);
}

void LongList::SetLength() {
    const Padding& edges = layout.padding;
    float length = lines.Total() + (layout.vertical ? edges.top + edges.bottom : edges.left + edges.right);
    // Each line includes the gap behind it, but nothing follows the last: three lines of 50 with
    // gaps of 10 total 180 and take up 170.
    if (lines.Count() > 0) length -= Along(layout.gap);
    Vec2 size = Content().SizeDelta();
    if (Along(size) != length) Content().SetSizeDelta(AlongAcross(length, Across(size)));
}

void LongList::Measure() {
    for (auto at = shown.begin(); at != shown.end();) {
        // Relies on the map's order, in which the cells of a line are neighbours. FillOnce keeps
        // whole lines in view, so the longest cell of a line is among them.
        int line = at->first / layout.perLine;
        float longest = 1;   // otherwise a cell without size would bring all the others into view
        for (; at != shown.end() && at->first / layout.perLine == line; ++at) longest = std::max(longest, Along(at->second.node->Size()));
        lines.Set(line, longest + Along(layout.gap));
    }
}

void LongList::Place() {
    const Padding& edges = layout.padding;
    float side = layout.vertical ? (layout.corner.x == 0 ? edges.left : edges.right) : (layout.corner.y == 1 ? edges.top : edges.bottom);
    float gap = Across(layout.gap);
    // Position of a cell's pivot, from the corner where the list begins.
    auto place = [](float distance, float size, float pivot, float edge) {
        // From the top or right edge, coordinates run negative and the pivot counts from the other
        // side. Distance 30, size 50 and pivot 0.5 give 55 from a low edge and -55 from a high
        // one.
        return edge == 0 ? distance + pivot * size : -(distance + (1 - pivot) * size);
    };
    for (auto at = shown.begin(); at != shown.end();) {
        int line = at->first / layout.perLine;
        auto end = shown.lower_bound((line + 1) * layout.perLine);
        // Starts one gap below zero to make up for the gap added after the last cell.
        float width = -gap;
        int cells = 0;
        for (auto each = at; each != end; ++each, ++cells) width += Across(each->second.node->Size()) + gap;
        // Counts the missing cells as wide as the line's first, so a short last line starts where
        // a full one would. With three per line, one cell of 100 and gaps of 10, the width is 320
        // instead of 100.
        if (!layout.lastAlone) width += static_cast<float>(layout.perLine - cells) * (Across(at->second.node->Size()) + gap);
        float across = side + (innerWidth - width) * layout.lineAlign;
        float length = lines.Of(line) - Along(layout.gap), from = StartPadding() + lines.LengthBefore(line);
        for (; at != end; ++at) {
            Node& cell = *at->second.node;
            Vec2 size = cell.Size(), pivot = cell.Pivot();
            float along = from + (length - Along(size)) * layout.cellAlign;
            cell.SetAnchored(AlongAcross(place(along, Along(size), Along(pivot), Along(layout.corner)),
                                         layout.fillsWidth ? Across(cell.Anchored())
                                                           : place(across, Across(size), Across(pivot), Across(layout.corner))));
            across += Across(size) + gap;
        }
    }
}

// ---- Cells

Node* LongList::CopyOf(const Ref<Node>& item) const {
    if (!item) return nullptr;
    Node& cell = item->Copy(&Content());
    cell.SetActive(true);
    return &cell;
}

Node* LongList::TakeCell() {
    Node* cell = nullptr;
    // A spare node may have been destroyed in the meantime; such entries are dropped until a
    // living one turns up.
    while (!cell && !spare.empty()) {
        cell = spare.back().Get();
        spare.pop_back();
    }
    if (!cell) cell = MakeCell();
    if (!cell) return nullptr;
    cell->SetActive(true);
    // Read before the anchors change, since the size of a stretched node depends on them.
    Vec2 size = cell->Size();
    Vec2 wanted = layout.cellSize == Vec2{} ? size : layout.cellSize;
    if (layout.fillsWidth) {
        cell->SetAnchors(AlongAcross(Along(layout.corner), 0), AlongAcross(Along(layout.corner), 1));
        const Padding& edges = layout.padding;
        Vec2 low{edges.left, edges.bottom}, high{edges.right, edges.top};
        cell->SetSizeDelta(AlongAcross(Along(wanted), -Across(low) - Across(high)));
        float pivot = Across(cell->Pivot());
        // Makes up for unequal paddings: 10 and 30 with the pivot at 0.5 shift the cell by -10, so
        // that it begins 10 from one side and ends 30 from the other.
        cell->SetAnchored(AlongAcross(0, Across(low) * (1 - pivot) - Across(high) * pivot));
    } else {
        cell->SetAnchors(layout.corner, layout.corner);
        cell->SetSize(wanted);
    }
    return cell;
}

LongList::Cells::iterator LongList::PutAway(Cells::iterator cell) {
    if (cell->second.node) {
        // Cells already marked unfilled by SetCount have had their Release, so it isn't called
        // twice for one filling.
        if (cell->second.filled) Release(cell->first, *cell->second.node);
        spare.push_back(cell->second.node);
    }
    // Returns the next cell, so that callers can go on with their loop after the removal.
    return shown.erase(cell);
}

// A click that is being handled still reaches all of its handlers.
void LongList::RemoveHandlers(const Node& cell) {
    // A handler left from the earlier filling would still act for the index that the cell showed
    // then.
    for (Button* button : cell.GetAllBelow<Button>())
        for (Signal<>* signal : {&button->Clicked, &button->Down}) *signal = {};
    for (Toggle* toggle : cell.GetAllBelow<Toggle>()) toggle->Changed = {};
}

Node* LongList::CellOf(int index) const {
    auto found = shown.find(index);
    return found == shown.end() ? nullptr : found->second.node.Get();
}

void LongList::SetCount(int value) {
    if (!scroll) return;
    if (filling) {   // called while a cell is being filled: do it later
        Tween::After(0, [this, value] { SetCount(value); }).On(*this);
        return;
    }
    count = std::max(value, 0);
    AnchorContent();
    // Has to follow AnchorContent, which may change the width. The stored value is what the scroll
    // handler compares with to notice a new width.
    innerWidth = InnerWidth();
    int perLine = grid ? grid->CellsPerRow(innerWidth) : std::max(layout.perLine, 1);
    // With another number of cells per line the old lengths belong to differently composed lines,
    // so all of them start again from the expected length.
    if (std::exchange(layout.perLine, perLine) != perLine) lines.Resize(0, 0);

    // Cells keep their nodes, so that a press and its release still meet the same one.
    for (auto at = shown.begin(); at != shown.end();) {
        if (at->first >= count) {
            at = PutAway(at);
            continue;
        }
        // Marks the cell for FillOnce to fill again, after telling the subclass that its old
        // content is over.
        if (std::exchange(at->second.filled, false) && at->second.node) Release(at->first, *at->second.node);
        ++at;
    }
    // Measures one cell, the first time there is something to show, as the guess for all unseen
    // lines. The cell then goes to the spares, where the filling below finds it.
    if (expected == 0 && count > 0) {
        if (Node* cell = TakeCell()) {
            expected = std::max(Along(cell->Size()), 1.0f) + Along(layout.gap);
            spare.emplace_back(cell);
        }
    }
    // Rounds up, so that a last line that isn't full counts too: 7 cells with 3 per line make 3
    // lines.
    lines.Resize((count + perLine - 1) / perLine, expected);
    SetLength();
    // A shorter list could leave the view beyond its end. During a drag the position is left
    // alone.
    if (!scroll->Dragging() && Scrolled() > MaxScroll()) ScrollBy(MaxScroll() - Scrolled());
    FillView();
}

bool LongList::FillView() {
    if (!scroll || filling) return false;
    filling = true;
    // Cells that are shorter than expected leave room for more, so this may take several rounds.
    bool differed = false;
    for (int round = 0; round < maxRounds && FillOnce(); ++round) differed = true;
    // Hidden after the last round rather than in PutAway, so a node that is reused at once isn't
    // switched off and on.
    for (const Ref<Node>& cell : spare)
        if (cell) cell->SetActive(false);
    filling = false;
    return differed;
}

bool LongList::FillOnce() {
    // The lengths don't include the padding at the start, so it is taken off before looking up
    // lines.
    float from = Scrolled() - StartPadding();
    int first = std::max(lines.IndexAt(from - viewMargin), 0) * layout.perLine,
        end = std::min((lines.IndexAt(from + ViewLength() + viewMargin) + 1) * layout.perLine, count);
    int seen = -1;   // the first line that was already in view; it must not move
    for (auto at = shown.begin(); at != shown.end();) {
        if (at->first < first || at->first >= end) {
            at = PutAway(at);
            continue;
        }
        if (seen < 0 && at->second.filled) seen = at->first / layout.perLine;
        ++at;
    }
    bool filled = false, fits = false;
    for (int index = first; index < end; ++index) {
        // Creates an empty entry for an index that wasn't shown. The reference outlasts further
        // insertions, and SetCount is put off while filling, so Fill can't remove the entry
        // through it.
        Cell& cell = shown[index];
        if (cell.filled && cell.node) continue;
        if (!cell.node) cell.node = TakeCell();
        if (!cell.node) {   // the reason has been logged
            shown.erase(index);
            // Emptying the list keeps each scroll step from trying again; the next SetCount starts
            // afresh.
            count = 0;
            lines.Resize(0, 0);
            return false;
        }
        // Set before Fill runs, so a cell whose filling breaks off isn't filled again at every
        // scroll step.
        cell.filled = filled = true;
        Guarded("filling a cell", [&] {
            RemoveHandlers(*cell.node);
            Fill(index, *cell.node);
        });
        auto* part = cell.node->Get<LayoutPart>();
        fits = fits || (part && Has(part->Fit(), layout.vertical ? Axis::Height : Axis::Width));
    }
    if (!filled) return false;
    // Cells that fit their length to their content must have their final size before Measure reads
    // it.
    if (fits) Layout::Now();
    if (seen < 0) seen = first / layout.perLine;
    float before = lines.LengthBefore(seen), total = lines.Total();
    Measure();
    SetLength();
    // Keeps the line `seen` where it is on the screen when lines before it turn out different. If
    // a new line above was expected to be 50 long and measures 80, the list scrolls by 30.
    // SetLength comes first, so the content already has its new length.
    ScrollBy(lines.LengthBefore(seen) - before);
    Place();
    return lines.Total() != total;
}

// ---- Moving

void LongList::ScrollTo(float index, float part) {
    if (!scroll || count == 0) return;
    scroll->Stop();
    float place = index >= static_cast<float>(count) ? static_cast<float>(lines.Count())
                                                     : std::max(index, 0.0f) / static_cast<float>(layout.perLine);
    int line = std::min(static_cast<int>(place), lines.Count() - 1);
    // The lines on the way may only have expected lengths, so the target is worked out again after
    // each filling that changed the total.
    for (int round = 0; round < maxRounds; ++round) {
        float to = StartPadding() + lines.LengthBefore(line) + (place - static_cast<float>(line)) * lines.Of(line) - part * ViewLength();
        ScrollBy(std::clamp(to, 0.0f, MaxScroll()) - Scrolled());
        if (!FillView()) break;
    }
}

float LongList::IndexAt(float part) const {
    if (!scroll || count == 0) return 0;
    float place = Scrolled() + part * ViewLength() - StartPadding();
    int line = lines.IndexAt(place);
    float inside = std::clamp((place - lines.LengthBefore(line)) / lines.Of(line), 0.0f, 0.999f);
    return (static_cast<float>(line) + inside) * static_cast<float>(layout.perLine);
}

void LongList::OnEnabled() {
    if (popsIn) PopInCells();
}

void LongList::OnDisabled() {
    if (poppingIn.Alive()) popsIn = true;            // a window may fill a page and then open at another one
}

void LongList::PopInCells() {
    // On a hidden page this just leaves a note for OnEnabled, which calls again once the page is
    // shown.
    popsIn = !Running();
    if (popsIn) return;
    int number = 0;
    for (auto& [index, cell] : shown) {
        cell.node->SetScale(0.00001f);
        // Delays stop growing at the ninth cell, at 0.24 seconds, so even a long page is complete
        // after 0.44. The last tween kept here ends no earlier than the others, which lets
        // OnDisabled tell whether the effect was cut short.
        poppingIn = Tween::Scale(*cell.node, 1, 0.2f).Ease(Ease::OutBack).Delay(0.03f * static_cast<float>(std::min(number++, 8))).RealTime();
    }
}
