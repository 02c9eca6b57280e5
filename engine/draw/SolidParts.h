// Which parts of a page have no transparent pixel: nothing behind them is seen.
#pragma once

#include "engine/core/Geometry.h"

#include <cstdint>
#include <vector>

class SolidParts {
public:
    SolidParts(const uint8_t* rgba, int width, int height, int pitch);   // `pitch`: bytes from one row to the next
    // `area`: 0 to 1 on the page. Also looks at the pixels around it, which smooth drawing mixes in.
    bool Cover(const Rect& area) const;

private:
    int width, height;        // of the page, in pixels
    int columns, rows;        // of its blocks
    std::vector<int> sums;    // for each corner of a block, the number of solid blocks above and to the left of it
};
