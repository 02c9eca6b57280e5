// A long list whose rows are components with a state of their own, such as a picture that arrives when the row already shows
// somebody else:
//
//     class PlaceRow : public ReuseItemBase {
//         void Reload(ReuseScrollView& list, int index) override { ... }
//     };
//     view.RanksScrollRect->Owner().Add<ReuseScrollView>().Setup<PlaceRow>(100, "UI/Common/RankRow");
//
// For rows that only show something, LongList::Show is simpler.
#pragma once

#include "game/ui/widgets/LongList.h"

class ReuseScrollView;

class ReuseItemBase : public Component {
public:
    // Makes the row show another place of the list. Overrides call this first.
    virtual void Reload(ReuseScrollView& list, int index);
    virtual void SelfReload() {}
    int Index() const { return index; }
    ReuseScrollView* GetInfinityScrollView() const { return scrollview.Get(); }

    std::string fbId;                                // the player whose picture the row waits for or shows

private:
    Ref<ReuseScrollView> scrollview;
    int index = std::numeric_limits<int>::min();     // not filled yet
};

class ReuseScrollView : public LongList {
public:
    enum ScrollType { Vertical, Horizontal };

    ScrollType type = Vertical;
    bool fromEnd = false;                            // the first row lies at the bottom or at the right

    template <std::derived_from<ReuseItemBase> Row>
    void Setup(int numberItem, std::string rowTemplate) {
        Setup(numberItem, std::move(rowTemplate), [](Node& row) { row.GetOrAdd<Row>(); });
    }

protected:
    Node* MakeCell() override;
    void Fill(int index, Node& cell) override;

private:
    void Setup(int numberItem, std::string rowTemplate, void (*add)(Node&));

    std::string itemTemplate;
    void (*addRow)(Node&) = nullptr;
};
