// A long list or grid of equal cells, copies of one node. More can be added while the player scrolls:
//
//     auto& players = view.PlayersScrollRect->Owner().Add<LoopScrollList>();
//     players.onItemRender = [this](int index, Node& cell) { ShowPlayer(index, cell); };
//     players.SetItem(view.PlayerTransform);            // a hidden node, anywhere in the tree
//     players.SetChildCount(found.size());
//
// For rows with a view of their own, LongList::Show is simpler.
#pragma once

#include "game/ui/widgets/LongList.h"

class LoopScrollList : public LongList {
public:
    enum Arrangement { Horizontal, Vertical };        // the direction in which lines follow each other

    // -- Settings, which take effect with the next ReBuild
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
    void SetChildCount(int value) { SetCount(value); }   // keeps the scroll position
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
