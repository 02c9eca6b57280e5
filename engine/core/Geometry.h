// Points, boxes and transforms in 2D: x to the right, y up, angles in degrees anticlockwise.
#ifndef ENGINE_CORE_GEOMETRY_H   // no #pragma once: ccache shares the tests' precompiled header, which includes this, between checkouts
#define ENGINE_CORE_GEOMETRY_H

#include <algorithm>
#include <cmath>
#include <numbers>

struct Vec2 {
    float x = 0, y = 0;

    friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, float s) { return {a.x * s, a.y * s}; }
    friend constexpr Vec2 operator/(Vec2 a, float s) { return {a.x / s, a.y / s}; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    constexpr Vec2& operator-=(Vec2 b) { return *this = *this - b; }
    constexpr Vec2& operator*=(float s) { return *this = *this * s; }
    constexpr bool operator==(const Vec2&) const = default;

    float Length() const { return std::sqrt(x * x + y * y); }
};

constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }

// A box by its lower left and upper right corner.
struct Rect {
    Vec2 low, high;

    constexpr Vec2 Size() const { return high - low; }
    constexpr Vec2 Center() const { return (low + high) * 0.5f; }
    constexpr bool Empty() const { return high.x <= low.x || high.y <= low.y; }
    // The left and bottom edges belong to the box, the right and top ones do not.
    constexpr bool Contains(Vec2 p) const { return p.x >= low.x && p.x < high.x && p.y >= low.y && p.y < high.y; }
    constexpr bool Overlaps(const Rect& o) const {
        return low.x < o.high.x && o.low.x < high.x && low.y < o.high.y && o.low.y < high.y;
    }
    constexpr Rect Intersection(const Rect& o) const {
        return {{std::max(low.x, o.low.x), std::max(low.y, o.low.y)}, {std::min(high.x, o.high.x), std::min(high.y, o.high.y)}};
    }
    constexpr void Include(Vec2 p) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y)};
    }
    constexpr bool operator==(const Rect&) const = default;
};

// Maps points from one space to another: p.x * x + p.y * y + origin.
struct Matrix {
    Vec2 x{1, 0}, y{0, 1}, origin;

    // Scaled, then turned, then moved.
    static Matrix Placed(Vec2 position, float degrees, Vec2 scale) {
        if (degrees == 0) return {{scale.x, 0}, {0, scale.y}, position};
        float angle = degrees * std::numbers::pi_v<float> / 180;
        float c = std::cos(angle), s = std::sin(angle);
        return {Vec2{c, s} * scale.x, Vec2{-s, c} * scale.y, position};
    }

    constexpr Vec2 operator()(Vec2 p) const { return x * p.x + y * p.y + origin; }
    constexpr Vec2 Direction(Vec2 p) const { return x * p.x + y * p.y; }
    // The smallest upright box around `box` once it is mapped.
    constexpr Rect MapBounds(const Rect& box) const {
        Rect around{(*this)(box.low), (*this)(box.low)};
        around.Include((*this)(box.high));
        if (x.y == 0 && y.x == 0) return around;
        around.Include((*this)({box.low.x, box.high.y}));
        around.Include((*this)({box.high.x, box.low.y}));
        return around;
    }
    // Applies `inner` first, then this one.
    constexpr Matrix operator*(const Matrix& inner) const {
        return {Direction(inner.x), Direction(inner.y), (*this)(inner.origin)};
    }
    constexpr float Area() const { return x.x * y.y - x.y * y.x; }
    // Returns false if this matrix scales to nothing, which can't be undone; `out` is then unchanged.
    bool Invert(Matrix& out) const;
};

#endif
