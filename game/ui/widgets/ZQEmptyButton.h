// Areas that draw nothing but take taps.
#pragma once

#include "engine/core/Signal.h"
#include "engine/draw/Graphic.h"

// Catches taps that would otherwise reach what is behind it.
class ZQEmptyRaycast : public Graphic {
public:
    ZQEmptyRaycast() { taps = true; }
    ColumnList Columns() const override;
    void Build(Batches&, const Matrix&, Color) override {}
};

// A place to tap on a map that can also be dragged: the ZQScrollView around it decides what is a tap.
class ZQEmptyButton : public ZQEmptyRaycast {
public:
    Signal<> OnPointClick;
};
