// A list of any length, of which only the cells in view exist; they are reused for other rows.
//
//     LongList::Show<RankRowView>(*view.ListScrollRect, ranks.size(), [this](RankRowView& row, int place) {
//         row.NameText->SetText(ranks[place].name);
//         row.GiftButton->OnClick([this, place] { ShowGift(place); });
//     });
//
// The view's template is the row. The function must set everything in it: a reused row still has the texts, pictures and hidden
// nodes of another place in the list; only its buttons and toggles have lost their handlers. Call Show again when the data has
// changed: the list doesn't scroll.
//
// The scroll view is the kit's List or Strip, or any other whose content is a <column>, <row> or <grid>, which decides the
// layout of the cells. Examples that a template has in the content are removed.
#pragma once

#include "engine/core/LayoutGroup.h"
#include "engine/motion/Tween.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/widgets/Lengths.h"

#include <map>
#include <unordered_map>

class LongList : public Component {
public:
    template <class View>
    static LongList& Show(ScrollView& scroll, std::integral auto count, std::function<void(View&, int)> fill);

    int Count() const { return count; }
    // Fills all cells in view again, even if the count is the same.
    void SetCount(int value);
    // Scrolls a cell to the view's start, or to another part of it: 1 is its end. The middle of cell 2 is 2.5.
    void ScrollTo(float index, float part = 0);
    float IndexAt(float part) const;              // the index at that part of the view now
    Node* CellOf(int index) const;                // null if it is out of view

protected:
    // The layout of the cells. Call SetCount after changing it.
    struct CellLayout {
        bool vertical = true;                     // a vertical list, else a horizontal one
        Vec2 corner{0, 1};                        // the corner of the first cell: 0 left or bottom, 1 right or top
        int perLine = 1;                          // cells in a line
        Vec2 gap;
        Padding padding;
        float lineAlign = 0;                      // alignment of lines that don't fill the list's width: 0 = start, 1 = end
        bool lastAlone = false;                   // a last line that isn't full is aligned by itself, not like a full one
        float cellAlign = 0;                      // alignment of a cell that is shorter than the longest of its line
        bool fillsWidth = false;                  // the cells are as wide as the list
        Vec2 cellSize;                            // size of all cells; 0: each has its own
    };
    CellLayout layout;

    virtual Node* MakeCell() = 0;                 // returns a child of the content, or null on failure
    virtual void Fill(int index, Node& cell) = 0;   // its buttons and toggles have lost their handlers
    virtual void Release(int /*index*/, Node& /*cell*/) {}   // the cell no longer shows this index
    virtual void OnScrolled() {}                  // after scrolling, before new cells are filled

    void Created() override;
    void OnEnabled() override;
    void OnDisabled() override;
    Node& Content() const { return *scroll->Content(); }
    Node* CopyOf(const Ref<Node>& item) const;    // for MakeCell
    void PopInCells();                            // the cells in view pop up one after the other, on a hidden page when it is opened

    float ViewLength() const;                     // the length of the list that is in view
    float Scrolled() const;                       // distance from the list's start to the view's start
    float MaxScroll() const;                      // Scrolled() at the list's end
    void ScrollBy(float distance);                // without disturbing a drag or its momentum

    Ref<ScrollView> scroll;

private:
    struct Cell {
        Ref<Node> node;
        bool filled = false;
    };
    using Cells = std::map<int, Cell>;

    static void Prepare(ScrollView& scroll);
    static void RemoveHandlers(const Node& cell);
    void AdoptLayout(LayoutGroup& group);
    void AnchorContent();
    float StartPadding() const;                   // the padding where the list begins
    float Along(Vec2 size) const { return layout.vertical ? size.y : size.x; }
    float Across(Vec2 size) const { return layout.vertical ? size.x : size.y; }
    Vec2 AlongAcross(float along, float across) const { return layout.vertical ? Vec2{across, along} : Vec2{along, across}; }
    float InnerWidth() const;                     // width between the paddings at the sides

    bool FillView();                              // true if cells weren't as long as expected
    bool FillOnce();
    Cells::iterator PutAway(Cells::iterator cell);
    Node* TakeCell();
    void Measure();
    void Place();
    void SetLength();

    int count = 0;
    float expected = 0;                           // length assumed for lines that haven't been in view yet
    float innerWidth = 0;                         // the InnerWidth() for which the cells were placed
    Lengths lines;                                // each includes the gap behind it
    Cells shown;
    std::vector<Ref<Node>> spare;
    Ref<GridGroup> grid;
    bool filling = false;
    bool popsIn = false;                          // as soon as it is shown
    Tween poppingIn;                              // of the last cell

    template <class View>
    friend class RowsOf;
};

// ---- Implementation of Show

template <class View>
class RowsOf final : public LongList {
private:
    friend class LongList;
    using Filler = std::function<void(View&, int)>;

    Node* MakeCell() override {
        auto row = std::make_unique<View>();
        if (!row->Make(&Content())) return nullptr;
        Node* node = row->transform;
        rows[node] = std::move(row);
        return node;
    }
    void Fill(int index, Node& cell) override {
        std::shared_ptr<Filler> running = filler;   // kept, since it may call Show, which replaces it
        (*running)(*rows[&cell], index);
    }

    std::shared_ptr<Filler> filler;
    std::unordered_map<Node*, std::unique_ptr<View>> rows;
};

template <class View>
LongList& LongList::Show(ScrollView& scroll, std::integral auto count, std::function<void(View&, int)> fill) {
    auto* rows = scroll.Owner().Get<RowsOf<View>>();
    if (!rows) {
        Prepare(scroll);
        rows = &scroll.Owner().Add<RowsOf<View>>();
    }
    bool first = rows->Count() == 0;
    rows->filler = std::make_shared<std::function<void(View&, int)>>(std::move(fill));
    rows->SetCount(static_cast<int>(count));
    if (first) rows->PopInCells();
    return *rows;
}
