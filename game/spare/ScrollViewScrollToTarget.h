// Put beside a scroll view: scrolls smoothly to one of the cells that were added here.
#pragma once

#include "engine/core/Node.h"

class ScrollViewScrollToTarget : public Component {
public:
    void AddCells(Ref<Node> cell);
    void ClearCells() { cells.clear(); }

    // Brings the cell to the left or upper edge of the view, moved by `offset` units. A cell that is not in the list is ignored.
    void ScrollTo(const Node& cell, float time, int offset);
    void ScrollTo(int index, float time, int offset);
    void FocusOn(int index);                         // at once, with the last offset

private:
    void Step() override;
    Ref<Node> At(int index) const;

    std::vector<Ref<Node>> cells;
    Ref<Node> target;                                // null while it isn't scrolling
    float smoothTime = 0.1f, timeLeft = 0;
    int offset = 0;
    Vec2 velocity;
};
