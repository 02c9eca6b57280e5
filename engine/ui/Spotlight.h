// A dark sheet with a round hole that leads the eye to one thing. It takes all taps, those in the hole, too: the code that
// shows it decides what they do.
#pragma once

#include "engine/draw/Graphic.h"

class Spotlight : public Graphic {
public:
    Spotlight() {
        color = {0.17f, 0.1f, 0.07f, 0.7f};
        taps = true;
    }
    ColumnList Columns() const override;

    // In this node's space. Without a size the sheet has no hole.
    void SetHole(Vec2 middle, Vec2 halfSize) {
        center = middle;
        half = halfSize;
    }
    Vec2 Center() const { return center; }
    Vec2 HalfSize() const { return half; }
    bool InHole(Vec2 point) const;
    // A bright edge around the hole; 0 = none.
    void SetRing(float width, Color value) {
        ring = width;
        ringColor = value;
    }

    void Build(Batches& batches, const Matrix& toPixels, Color color) override;

private:
    Vec2 center, half;
    float soft = 12;           // units over which the edge of the hole fades
    float ring = 0;
    Color ringColor{1, 0.96f, 0.9f, 1};
};
