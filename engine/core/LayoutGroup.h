// Groups that place their children: in a row, in a column, in a grid.
//
//     <column size="300 0" fit="height" stretch="width" spacing="8" padding="12"> ... </column>
//
// is as high as its children need and makes them all as wide as itself.
#pragma once

#include "engine/core/Layout.h"
#include "engine/core/Node.h"

// The free edge between a group and its children: "8", "8 4" (sides, then top and bottom) or "left bottom right top".
struct Padding {
    float left = 0, bottom = 0, right = 0, top = 0;
    bool operator==(const Padding&) const = default;
};

// Children that are inactive or ignored take no room. A disabled group leaves everything where it is.
class LayoutGroup : public Component, public LayoutPart {
public:
    Padding GetPadding() const { return padding; }
    void SetSpacing(Vec2 value);
    Vec2 Spacing() const { return spacing; }
    Axes Stretch() const { return stretch; }
    float SpaceBefore(Axis axis, float spare) const;   // how much of the spare room lies before the children
    // The group that places this node; null if none.
    static LayoutGroup* Of(const Node& node);

protected:
    struct Cell {
        Node* node;
        LayoutPart* part;                        // what determines its size; null if nothing does
        Vec2 size;
    };

    void Created() override { Owner().WatchChildren(); }
    void OnEnabled() override { Changed(); }
    void ChildrenChanged() override { Changed(); }
    void ChildResized() override;
    void Resized() override;

    Component& Self() override { return *this; }
    float Content(Axis axis) final;
    void Arrange(Axis axis) final;
    virtual float Measure(Axis axis) const = 0;  // the size of all cells, without the padding
    virtual void Place(Axis axis, float room) = 0;
    void Put(const Cell& cell, Axis axis, float size, float from);   // `from`: distance to the left or upper edge inside the padding

    std::vector<Cell> cells;
    Padding padding;
    Vec2 spacing;
    Align align = Align::Left;
    VerticalAlign valign = VerticalAlign::Top;
    Axes stretch = Axes::None;                   // sizes set on children don't count: they fill the group across, and share it along

private:
    friend class IgnoredByLayout;
    void Collect();
    void FindSizes(Axis axis);
    uint32_t structure = 0;                      // Scene::StructureVersion when the cells were collected
    bool arranging = false;
};

class LineGroup : public LayoutGroup {
protected:
    explicit LineGroup(Axis along) : along(along) {}
    ColumnList Columns() const override;
    float Measure(Axis axis) const override;
    void Place(Axis axis, float room) override;

private:
    Axis along;
};

class RowGroup : public LineGroup {
public:
    RowGroup() : LineGroup(Axis::Width) { valign = VerticalAlign::Middle; }
};

class ColumnGroup : public LineGroup {
public:
    ColumnGroup() : LineGroup(Axis::Height) { align = Align::Center; }
};

// Cells of equal size, in rows from left to right.
class GridGroup : public LayoutGroup {
public:
    ColumnList Columns() const override;
    void SetCell(Vec2 size);
    void SetColumns(int count);
    Vec2 CellSize() const { return cell; }
    int CellsPerRow(float room) const;           // number of cells in a full row

private:
    int CellsInFirstRow() const;
    float Measure(Axis axis) const override;
    void Place(Axis axis, float room) override;

    Vec2 cell{100, 100};
    int columns = 0;                             // 0: as many as there is room for
};

// On a child of a group: the group neither moves it nor leaves room for it.
class IgnoredByLayout : public Component {
protected:
    void OnEnabled() override { NotifyGroup(); }
    void OnDisabled() override { NotifyGroup(); }

private:
    void NotifyGroup();
};
