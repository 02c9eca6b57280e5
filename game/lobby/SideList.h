// A list of tiles at the lobby's edge. It is only as long as its tiles, so that the restaurant can be dragged below them. If there are
// too many, it scrolls, and arrows show at which end there are more.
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

    Ref<Node> up, down;                          // null if it has no arrows
    Ref<ScrollView> scroll;
    std::vector<Ref<Node>> places;               // parents of tiles that come and go
    float size = 1;                              // of the lobby's corners when the list was last fitted
};
