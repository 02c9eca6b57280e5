#include "game/ui/widgets/LongList.h"

#include "engine/core/Log.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "game/ui/UiUtils.h"

static constexpr float around = 20;   // margin of the view in which cells exist, too: for shadows, and what a mask lets stick out
static constexpr int rounds = 20;     // limit of repetitions until the lengths of new cells have settled

// ---- Set-up

void LongList::Created() {
    scroll = Owner().GetAbove<ScrollView>();
    if (!scroll || !scroll->Content()) {
        Log::Error("{} shows nothing: there is no scroll view with content", Owner().Path());
        scroll = nullptr;
        return;
    }
    if (auto* group = Content().Get<LayoutGroup>()) TakeForm(*group);
    Keep(scroll->Changed.Add([this](Vec2) {
        if (Room() != room) return SetCount(count);   // the screen's shape has changed
        Moved();
        FillView();
    }));
}

void LongList::Prepare(ScrollView& scroll) {
    for (LongList* other : scroll.Owner().GetAll<LongList>()) other->Destroy();
    if (Node* content = scroll.Content()) CommonUtils::DestroyAllChildren(*content);
}

// Takes over the settings of the content's layout group and disables it, since it would need all cells to exist.
void LongList::TakeForm(LayoutGroup& group) {
    group.SetEnabled(false);
    grid = dynamic_cast<GridGroup*>(&group);
    form.down = !dynamic_cast<RowGroup*>(&group);
    form.gap = group.Spacing();
    form.padding = group.GetPadding();
    form.fills = Has(group.Stretch(), form.down ? Axis::Width : Axis::Height);
    form.across = group.Aligned(form.down ? Axis::Width : Axis::Height, 1);
    if (grid) form.cell = grid->CellSize();
}

// Anchors the content where the list begins. Across the list it fills the view, unless its template already stretches it.
void LongList::Hang() {
    Node& content = Content();
    Vec2 low = content.AnchorLow(), high = content.AnchorHigh(), size = content.SizeDelta(), at = content.Anchored();
    float edge = Along(form.from), side = Across(low), otherSide = Across(high);
    if (Along(low) == edge && Along(high) == edge && Along(content.Pivot()) == edge && side != otherSide) return;
    bool wide = side != otherSide;
    content.SetPivot(Both(edge, wide ? Across(content.Pivot()) : 0.5f));
    content.SetAnchors(Both(edge, 0), Both(edge, 1));
    content.SetSizeDelta(Both(Along(size), wide ? Across(size) : 0));
    content.SetAnchored(Both(0, wide ? Across(at) : 0));
}

// ---- Lengths and places

float LongList::ViewLength() const { return Along(scroll->Viewport().Size()); }

float LongList::Scrolled() const {
    float at = Along(Content().Anchored());
    return Along(form.from) == 1 ? at : -at;
}

float LongList::Most() const { return std::max(Along(Content().Size()) - ViewLength(), 0.0f); }

void LongList::ScrollBy(float way) {
    if (way != 0) scroll->Shift(Both(Along(form.from) == 1 ? way : -way, 0));
}

float LongList::Before() const {
    const Padding& edges = form.padding;
    if (form.down) return form.from.y == 1 ? edges.top : edges.bottom;
    return form.from.x == 0 ? edges.left : edges.right;
}

float LongList::Room() const {
    const Padding& edges = form.padding;
    return Across(Content().Size()) - (form.down ? edges.left + edges.right : edges.top + edges.bottom);
}

void LongList::SetLength() {
    const Padding& edges = form.padding;
    float length = lines.Total() + (form.down ? edges.top + edges.bottom : edges.left + edges.right);
    if (lines.Count() > 0) length -= Along(form.gap);
    Vec2 size = Content().SizeDelta();
    if (Along(size) != length) Content().SetSizeDelta(Both(length, Across(size)));
}

void LongList::Measure() {
    for (auto at = shown.begin(); at != shown.end();) {
        int line = at->first / form.abreast;
        float longest = 1;   // otherwise a cell without size would bring all the others into view
        for (; at != shown.end() && at->first / form.abreast == line; ++at) longest = std::max(longest, Along(at->second.node->Size()));
        lines.Set(line, longest + Along(form.gap));
    }
}

void LongList::Place() {
    const Padding& edges = form.padding;
    float side = form.down ? (form.from.x == 0 ? edges.left : edges.right) : (form.from.y == 1 ? edges.top : edges.bottom);
    float gap = Across(form.gap);
    // Position of a cell's pivot, from the corner where the list begins.
    auto place = [](float distance, float size, float pivot, float edge) {
        return edge == 0 ? distance + pivot * size : -(distance + (1 - pivot) * size);
    };
    for (auto at = shown.begin(); at != shown.end();) {
        int line = at->first / form.abreast;
        auto end = shown.lower_bound((line + 1) * form.abreast);
        float width = -gap;
        int cells = 0;
        for (auto each = at; each != end; ++each, ++cells) width += Across(each->second.node->Size()) + gap;
        if (!form.lastAlone) width += static_cast<float>(form.abreast - cells) * (Across(at->second.node->Size()) + gap);
        float across = side + (room - width) * form.across;
        float length = lines.Of(line) - Along(form.gap), from = Before() + lines.Before(line);
        for (; at != end; ++at) {
            Node& cell = *at->second.node;
            Vec2 size = cell.Size(), pivot = cell.Pivot();
            float along = from + (length - Along(size)) * form.within;
            cell.SetAnchored(Both(place(along, Along(size), Along(pivot), Along(form.from)),
                                  form.fills ? Across(cell.Anchored()) : place(across, Across(size), Across(pivot), Across(form.from))));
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

Node* LongList::Take() {
    Node* cell = nullptr;
    while (!cell && !spare.empty()) {
        cell = spare.back().Get();
        spare.pop_back();
    }
    if (!cell) cell = MakeCell();
    if (!cell) return nullptr;
    cell->SetActive(true);
    Vec2 size = cell->Size(), wanted = form.cell == Vec2{} ? size : form.cell;
    if (form.fills) {
        cell->SetAnchors(Both(Along(form.from), 0), Both(Along(form.from), 1));
        const Padding& edges = form.padding;
        Vec2 low{edges.left, edges.bottom}, high{edges.right, edges.top};
        cell->SetSizeDelta(Both(Along(wanted), -Across(low) - Across(high)));
        float pivot = Across(cell->Pivot());
        cell->SetAnchored(Both(0, Across(low) * (1 - pivot) - Across(high) * pivot));
    } else {
        cell->SetAnchors(form.from, form.from);
        cell->SetSize(wanted);
    }
    return cell;
}

LongList::Cells::iterator LongList::PutAway(Cells::iterator cell) {
    if (cell->second.node) {
        if (cell->second.filled) Release(cell->first, *cell->second.node);
        spare.push_back(cell->second.node);
    }
    return shown.erase(cell);
}

// A click that is being handled still reaches all of its handlers.
void LongList::ForgetTaps(const Node& cell) {
    for (Button* button : cell.GetAllBelow<Button>()) button->Clicked = {};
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
    Hang();
    room = Room();
    int abreast = grid ? grid->Abreast(room) : std::max(form.abreast, 1);
    if (std::exchange(form.abreast, abreast) != abreast) lines.Resize(0, 0);

    // Cells keep their nodes, so that a press and its release still meet the same one.
    for (auto at = shown.begin(); at != shown.end();) {
        if (at->first >= count) {
            at = PutAway(at);
            continue;
        }
        if (std::exchange(at->second.filled, false) && at->second.node) Release(at->first, *at->second.node);
        ++at;
    }
    if (expected == 0 && count > 0) {
        if (Node* cell = Take()) {
            expected = std::max(Along(cell->Size()), 1.0f) + Along(form.gap);
            spare.emplace_back(cell);
        }
    }
    lines.Resize((count + abreast - 1) / abreast, expected);
    SetLength();
    if (!scroll->Dragging() && Scrolled() > Most()) ScrollBy(Most() - Scrolled());
    FillView();
}

bool LongList::FillView() {
    if (!scroll || filling) return false;
    filling = true;
    // Cells that are shorter than expected leave room for more, so this may take several rounds.
    bool differed = false;
    for (int round = 0; round < rounds && FillOnce(); ++round) differed = true;
    for (const Ref<Node>& cell : spare)
        if (cell) cell->SetActive(false);
    filling = false;
    return differed;
}

bool LongList::FillOnce() {
    float from = Scrolled() - Before();
    int first = std::max(lines.At(from - around), 0) * form.abreast,
        end = std::min((lines.At(from + ViewLength() + around) + 1) * form.abreast, count);
    int seen = -1;   // the first line that was already in view; it must not move
    for (auto at = shown.begin(); at != shown.end();) {
        if (at->first < first || at->first >= end) {
            at = PutAway(at);
            continue;
        }
        if (seen < 0 && at->second.filled) seen = at->first / form.abreast;
        ++at;
    }
    bool filled = false, fits = false;
    for (int index = first; index < end; ++index) {
        Cell& cell = shown[index];
        if (cell.filled && cell.node) continue;
        if (!cell.node) cell.node = Take();
        if (!cell.node) {   // the reason has been logged
            shown.erase(index);
            count = 0;
            lines.Resize(0, 0);
            return false;
        }
        cell.filled = filled = true;
        Guarded("a cell's filling", [&] {
            ForgetTaps(*cell.node);
            Fill(index, *cell.node);
        });
        auto* part = cell.node->Get<LayoutPart>();
        fits = fits || (part && Has(part->Fit(), form.down ? Axis::Height : Axis::Width));
    }
    if (!filled) return false;
    if (fits) Layout::Now();
    if (seen < 0) seen = first / form.abreast;
    float before = lines.Before(seen), total = lines.Total();
    Measure();
    SetLength();
    ScrollBy(lines.Before(seen) - before);
    Place();
    return lines.Total() != total;
}

// ---- Moving

void LongList::ScrollTo(float index, float part) {
    if (!scroll || count == 0) return;
    scroll->Stop();
    float place = index >= static_cast<float>(count) ? static_cast<float>(lines.Count()) : std::max(index, 0.0f) / static_cast<float>(form.abreast);
    int line = std::min(static_cast<int>(place), lines.Count() - 1);
    for (int round = 0; round < rounds; ++round) {
        float to = Before() + lines.Before(line) + (place - static_cast<float>(line)) * lines.Of(line) - part * ViewLength();
        ScrollBy(std::clamp(to, 0.0f, Most()) - Scrolled());
        if (!FillView()) break;
    }
}

float LongList::IndexAt(float part) const {
    if (!scroll || count == 0) return 0;
    float place = Scrolled() + part * ViewLength() - Before();
    int line = lines.At(place);
    float inside = std::clamp((place - lines.Before(line)) / lines.Of(line), 0.0f, 0.999f);
    return (static_cast<float>(line) + inside) * static_cast<float>(form.abreast);
}

void LongList::Appear() {
    int number = 0;
    for (auto& [index, cell] : shown) {
        cell.node->SetScale(0.00001f);
        Tween::Scale(*cell.node, 1, 0.2f).Ease(Ease::OutBack).Delay(0.03f * static_cast<float>(std::min(number++, 8))).RealTime();
    }
}
