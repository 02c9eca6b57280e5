#include "game/spare/ReuseScrollView.h"

#include "engine/ui/Template.h"

COMPONENT(ReuseScrollView)

void ReuseItemBase::Reload(ReuseScrollView& list, int place) {
    scrollview = &list;
    index = place;
    fbId.clear();
}

void ReuseScrollView::Setup(int numberItem, std::string rowTemplate, void (*add)(Node&)) {
    if (!scroll) return;
    itemTemplate = std::move(rowTemplate);
    addRow = add;
    layout.vertical = type == Vertical;
    layout.corner = {fromEnd && !layout.vertical ? 1.0f : 0.0f, fromEnd && layout.vertical ? 0.0f : 1.0f};
    scroll->SetDirections(!layout.vertical, layout.vertical);
    SetCount(numberItem);
}

Node* ReuseScrollView::MakeCell() {
    Node* row = Templates::Instance().Make(itemTemplate, &Content());
    if (row) addRow(*row);
    return row;
}

void ReuseScrollView::Fill(int index, Node& cell) {
    cell.SetName("item_" + std::to_string(index));
    for (ReuseItemBase* row : cell.GetAll<ReuseItemBase>()) row->Reload(*this, index);
}
