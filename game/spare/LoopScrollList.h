// A long list or grid of equal cells, copies of one node, whose number grows while the player scrolls:
//
//     auto& players = view.PlayersScrollRect->Owner().Add<LoopScrollList>();
//     players.onItemRender = [this](int index, Node& cell) { ShowPlayer(index, cell); };
//     players.SetItem(view.PlayerTransform);            // hidden, anywhere
//     players.SetChildCount(found.size());
//
// Rows that have a view of their own need less: LongList::Show.
#pragma once

#include "game/ui/widgets/LongList.h"

class LoopScrollList : public LongList {
public:
    enum Arrangement { Horizontal, Vertical };        // the way in which lines follow each other

    // -- Settings, which count from the next ReBuild on
    Arrangement arrangement = Vertical;
    float rowSpace = 0, columnSpace = 0;
    Align horizontalAlign = Align::Left;               // of the lines of a vertical list
    VerticalAlign verticalAlign = VerticalAlign::Top; // of those of a horizontal one
    float marginTop = 0, marginBottom = 0, marginLeft = 0, marginRight = 0;

    std::function<void(int, Node&)> onItemRender;     // fills a cell
    std::function<void(Node&)> OnItemCreate;          // once for each new cell

    void SetItem(Ref<Node> item);
    void SetMaxPerLine(int cells);
    void ReBuild();

    int ChildCount() const { return Count(); }
    void SetChildCount(int value) { SetCount(value); }   // stays where it is
    void RefreshViewItem() { SetCount(Count()); }
    void BackTop() { ScrollTo(0); }
    void BackBottom() { ScrollTo(static_cast<float>(Count()), 1); }

protected:
    Node* MakeCell() override;
    void Fill(int index, Node& cell) override;

private:
    Ref<Node> item;
    int maxPerLine = 1;
};
