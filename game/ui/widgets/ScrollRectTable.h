// A long list whose cells are copies of one node and may differ in size: chats, pickers. It also reports when the player pulls
// it beyond its ends:
//
//     auto& chat = view.ChatScrollRect->Owner().Add<ScrollRectTable>();
//     chat.m_Item = view.CellTransform;                 // a hidden node, anywhere in the tree
//     chat.m_Axis = ScrollRectTable::Vertical;
//     chat.onRender = [this](int index, Node& cell) { ShowMessage(index, cell); };
//     chat.SetData(messages.size());
//
// For rows with a view of their own, LongList::Show is simpler.
#pragma once

#include "game/ui/widgets/LongList.h"

struct PointerEvent;

class ScrollRectTable : public LongList {
public:
    enum Axis { Horizontal, Vertical };
    enum Corner { LeftTop, LeftBottom, RightTop, RightBottom };

    // -- Settings, which take effect with the next SetData
    Ref<Node> m_Item;
    int m_Unit = 1;                                  // cells in a line
    float m_Elastic = 0.2f;                          // how far the list can be pulled beyond its ends, as a part of the view
    Vec2 m_Spacing;
    Axis m_Axis = Horizontal;
    Corner m_Corner = LeftTop;                       // where the first cell lies
    bool m_Center = false;                           // centres each line
    float m_Anchor = 0;                              // the position in the view that baseIndex and SetIndex refer to: 0 = start, 1 = end
    float m_Align = 0;                               // alignment of cells that are shorter than their line: 0 = start, 1 = end
    bool m_Fixed = false;                            // the list can't be pulled while everything is in view

    std::function<void(int, Node&)> onRender;        // fills a cell, and may change its size
    std::function<void(int, Node&)> onRelease;       // the cell no longer shows this index
    std::function<void()> onDragFront, onDragBack;   // pulled beyond the first or last line: once a drag, and at each turn of the wheel
    std::function<void()> onEndDragFront, onEndDragBack;   // released while pulled there

    void SetData(int count);
    void SetIndex(float index) { ScrollTo(index, m_Anchor); }
    float baseIndex() const { return IndexAt(m_Anchor); }
    float startIndex() const { return IndexAt(0); }
    float endIndex() const { return IndexAt(1); }
    int index() const { return static_cast<int>(baseIndex()) / std::max(m_Unit, 1) * std::max(m_Unit, 1); }
    bool dragging() const { return scroll && scroll->Dragging(); }
    void Stop() { if (scroll) scroll->Stop(); }

protected:
    void Created() override;
    Node* MakeCell() override { return CopyOf(m_Item); }
    void Fill(int index, Node& cell) override;
    void Release(int index, Node& cell) override;
    void OnScrolled() override;

private:
    void OnWheel(const PointerEvent& event);
    enum class Pulled { No, Front, Back };
    Pulled pulled = Pulled::No;
    bool frontReported = false, backReported = false;   // already called in this drag
};
