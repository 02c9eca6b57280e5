// Areas that draw nothing but take taps.
#pragma once

#include "engine/core/Signal.h"
#include "engine/draw/Graphic.h"

// Catches what would otherwise reach the things behind it.
class ZQEmptyRaycast : public Graphic {
public:
    ZQEmptyRaycast() { taps = true; }
    ColumnList Columns() const override;
    void Build(Batches&, const Matrix&, Color) override {}
};

// Something to tap on a map that the finger also moves: it answers to the ZQScrollView around it.
class ZQEmptyButton : public ZQEmptyRaycast {
public:
    Signal<> OnPointClick;
};
