/*
 * Inverts a 2D transform: the axes through their determinant, then the origin through the inverted
 * axes.
 */
#include "engine/core/Geometry.h"

bool Matrix::Invert(Matrix& out) const {
    float area = Area();
    if (std::abs(area) < 1e-20f) return false;
    Matrix inverse{{y.y / area, -x.y / area}, {-y.x / area, x.x / area}, {}};
    inverse.origin = -inverse.Direction(origin);
    out = inverse;
    return true;
}
