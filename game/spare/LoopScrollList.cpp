/*
 * Turns the settings into the layout of LongList and supplies its cells. SetItem and SetMaxPerLine
 * both end in ReBuild, which does nothing until there are an item and a scroll.
 */
#include "game/spare/LoopScrollList.h"

COMPONENT(LoopScrollList)

void LoopScrollList::SetItem(Ref<Node> value) {
    item = value;
    ReBuild();
}

void LoopScrollList::SetMaxPerLine(int cells) {
    // 0 and negative numbers count as 1, so that a line has room for a cell.
    maxPerLine = std::max(cells, 1);
    ReBuild();
}

void LoopScrollList::ReBuild() {
    if (!scroll || !item) return;
    bool vertical = arrangement == Vertical;
    // `lineAlign` is half the number of the enum value: 0, 1 and 2 become 0, 0.5 and 1.
    layout = {.vertical = vertical,
              .perLine = maxPerLine,
              .gap = {columnSpace, rowSpace},
              .padding = {marginLeft, marginBottom, marginRight, marginTop},
              .lineAlign = static_cast<float>(vertical ? static_cast<int>(horizontalAlign) : static_cast<int>(verticalAlign)) / 2};
    scroll->SetDirections(!vertical, vertical);
    SetCount(Count());
    BackTop();
}

Node* LoopScrollList::MakeCell() {
    Node* cell = CopyOf(item);
    if (cell && OnItemCreate) OnItemCreate(*cell);
    return cell;
}

void LoopScrollList::Fill(int index, Node& cell) {
    cell.SetName(std::to_string(index));
    if (onItemRender) onItemRender(index, cell);
}
