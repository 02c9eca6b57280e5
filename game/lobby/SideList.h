// A list of tiles at the lobby's edge. It is as long as they are, so that the restaurant below can be dragged. When there are more
// than find room it shows whole ones only, and an arrow leads on to the others; it has a badge while one of those has.
//
//     <scroll name="Offers"><SideList more="OffersMore"/> ... </scroll> <button name="OffersMore"/>
#pragma once

#include "engine/core/Component.h"

class Button;
class ScrollView;

class SideList : public Component {
public:
    ColumnList Columns() const override;

private:
    struct Tile {
        const Node* node;
        float top, bottom;                       // from the upper end of all, with what is free around it
    };
    void Created() override;
    void Step() override;
    std::vector<Tile> Tiles() const;
    void Fit();
    void ShowNews();
    float Offset() const;                        // how far it has been scrolled
    void GlideTo(float offset);
    void Turn();                                 // to the next ones; after the last ones come the first

    Ref<Button> more;
    Ref<ScrollView> scroll;
    std::vector<Ref<Node>> places;               // of tiles that come and go
    bool dragged = false;
};
