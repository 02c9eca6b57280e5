// A list of tiles at the lobby's edge. It is as long as they are, so that the restaurant below can be dragged. When there are more
// than find room it scrolls, and arrows tell at which end there are others.
//
//     <scroll name="Offers"><SideList up="OffersUp" down="OffersDown"/> ... </scroll> <image name="OffersUp"/> <image name="OffersDown"/>
#pragma once

#include "engine/core/Component.h"

class ScrollView;

class SideList : public Component {
public:
    ColumnList Columns() const override;

private:
    void Created() override;
    void Step() override;
    void Fit();

    Ref<Node> up, down;                          // none: it has no arrows
    Ref<ScrollView> scroll;
    std::vector<Ref<Node>> places;               // of tiles that come and go
};
