/*
 * Finds out whether a rectangle of a picture is wholly opaque. The constructor reads the alpha
 * bytes once, block by block, and keeps running counts of solid blocks; Cover then needs four
 * lookups, however large the area is.
 */
#include "engine/draw/SolidParts.h"

#include <algorithm>
#include <cmath>

static constexpr int block = 8;   // pixels

SolidParts::SolidParts(const uint8_t* rgba, int wide, int high, int pitch)
    : width(wide), height(high), columns(wide / block), rows(high / block), sums(static_cast<size_t>(columns + 1) * (rows + 1)) {
    auto isSolid = [&](int column, int row) {
        for (int y = row * block; y < (row + 1) * block; ++y) {
            const uint8_t* alpha = rgba + static_cast<ptrdiff_t>(y) * pitch + column * block * 4 + 3;
            for (int x = 0; x < block; ++x)
                if (alpha[x * 4] != 255) return false;
        }
        return true;
    };
    for (int row = 0; row < rows; ++row)
        for (int column = 0, inRow = 0; column < columns; ++column) {
            inRow += isSolid(column, row);
            size_t above = static_cast<size_t>(row) * (columns + 1) + column + 1;
            // Row 0 and column 0 of the sums stay 0, so that Cover needs no special case at the
            // upper and left edges.
            sums[above + columns + 1] = sums[above] + inRow;
        }
}

bool SolidParts::Cover(const Rect& area) const {
    // Widens the area by a pixel on each side, then outward to whole blocks. Pixels 10 to 20 give
    // floor(9 / 8) = 1 and ceil(21 / 8) = 3, so blocks 1 and 2 must be solid.
    auto first = [](float part, int pixels) { return static_cast<int>(std::floor((part * static_cast<float>(pixels) - 1) / block)); };
    auto last = [](float part, int pixels) { return static_cast<int>(std::ceil((part * static_cast<float>(pixels) + 1) / block)); };
    int left = first(area.low.x, width), top = first(area.low.y, height), right = last(area.high.x, width), bottom = last(area.high.y, height);
    // An area that touches the page's edge fails here: at 0, floor(-1 / 8) is -1.
    if (left < 0 || top < 0 || right > columns || bottom > rows) return false;
    auto sum = [this](int column, int row) { return sums[static_cast<size_t>(row) * (columns + 1) + column]; };
    return sum(right, bottom) - sum(left, bottom) - sum(right, top) + sum(left, top) == (right - left) * (bottom - top);
}
