#include "engine/core/Geometry.h"

#include <numbers>

Matrix Matrix::Placed(Vec2 position, float degrees, Vec2 scale) {
    if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
    float angle = degrees * std::numbers::pi_v<float> / 180;
    float c = std::cos(angle), s = std::sin(angle);
    return {Vec2{c, s} * scale.x, Vec2{-s, c} * scale.y, position};
}

bool Matrix::Invert(Matrix& out) const {
    float area = Area();
    if (std::abs(area) < 1e-20f) return false;
    Matrix inverse{{y.y / area, -x.y / area}, {-y.x / area, x.x / area}, {}};
    inverse.origin = -inverse.Direction(origin);
    out = inverse;
    return true;
}
