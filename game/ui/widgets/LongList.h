// A list of any length, of which only the cells in view exist; they are filled again and again.
//
//     LongList::Show<RankRowView>(*view.ListScrollRect, ranks.size(), [this](RankRowView& row, int place) {
//         row.NameText->SetText(ranks[place].name);
//         row.GiftButton->OnClick([this, place] { ShowGift(place); });
//     });
//
// The view's template is the row. The function fills it as if it were new: buttons and toggles have forgotten what they did
// before, but texts, pictures and what is hidden are those of another place in the list. Call it all again when the data has
// changed: what is in view stays there.
//
// The scroll view is the kit's List or Strip, or any other whose content is a <column>, <row> or <grid>; the cells lie as that
// one would place them. What a template shows as examples in the content goes away.
#pragma once

#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/widgets/Lengths.h"

#include <map>
#include <unordered_map>

class LongList : public Component {
public:
    template <class View>
    static LongList& Show(ScrollView& scroll, std::integral auto count, std::function<void(View&, int)> fill);

    int Count() const { return count; }
    // All cells in view are filled anew, also when the count is the same.
    void SetCount(int value);
    // Brings a cell to the view's beginning, or to another part of it: 1 is the end. The middle of cell 2 is 2.5.
    void ScrollTo(float index, float part = 0);
    float IndexAt(float part) const;              // what is there now
    Node* CellOf(int index) const;                // null while it is out of view

protected:
    // How the cells lie. Whoever changes it calls SetCount.
    struct Form {
        bool down = true;                         // one below or above the other, else beside each other
        Vec2 from{0, 1};                          // the corner where the first one lies: 0 left or bottom, 1 right or top
        int abreast = 1;                          // so many make a line
        Vec2 gap;
        Padding padding;
        float across = 0;                         // where a line lies that does not fill the list's width: 0 at its beginning, 1 at its end
        bool lastAlone = false;                   // a last line that is not full is placed for itself, not like the others
        float within = 0;                         // where in its line a cell lies that is shorter than the longest
        bool fills = false;                       // the cells are as wide as the list
        Vec2 cell;                                // their size; 0: each has its own
    };
    Form form;

    virtual Node* MakeCell() = 0;                 // a child of the content; null when there is none to be had
    virtual void Fill(int index, Node& cell) = 0;   // its buttons and toggles have forgotten what they did before
    virtual void Release(int /*index*/, Node& /*cell*/) {}   // the cell is no longer of this index
    virtual void Moved() {}                       // before what has come into view is filled

    void Created() override;
    Node& Content() const { return *scroll->Content(); }
    Node* CopyOf(const Ref<Node>& item) const;    // for MakeCell
    void Appear();                                // the cells in view pop up one after the other

    float ViewLength() const;                     // the length that is seen
    float Scrolled() const;                       // how far the view's beginning is from the list's
    float Most() const;                           // the same at the list's end
    void ScrollBy(float way);                     // without a finger or its speed noticing

    Ref<ScrollView> scroll;

private:
    struct Cell {
        Ref<Node> node;
        bool filled = false;
    };
    using Cells = std::map<int, Cell>;

    static void Prepare(ScrollView& scroll);
    static void ForgetTaps(const Node& cell);
    void TakeForm(LayoutGroup& group);
    void Hang();
    float Before() const;                         // the padding where the list begins
    float Along(Vec2 size) const { return form.down ? size.y : size.x; }
    float Across(Vec2 size) const { return form.down ? size.x : size.y; }
    Vec2 Both(float along, float across) const { return form.down ? Vec2{across, along} : Vec2{along, across}; }
    float Room() const;                           // between the paddings at the sides

    bool FillView();                              // true when cells were not as long as expected
    bool FillOnce();
    Cells::iterator PutAway(Cells::iterator cell);
    Node* Take();
    void Measure();
    void Place();
    void SetLength();

    int count = 0;
    float expected = 0;                           // the length of a line that was not in view yet
    float room = 0;                               // for which the cells were placed
    Lengths lines;                                // with the gap behind each
    Cells shown;
    std::vector<Ref<Node>> spare;
    Ref<GridGroup> grid;
    bool filling = false;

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
        std::shared_ptr<Filler> running = filler;   // it may call Show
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
    if (first) rows->Appear();
    return *rows;
}
