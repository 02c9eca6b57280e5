/*
 * Draws a sheet in one colour with a soft-edged hole, as bands of triangles around the hole, and
 * tests whether a point is inside it. Both take the outline from the same exponent, so the test
 * ends where the fade begins. A half size of zero or less in either direction means no hole: the
 * sheet is then one box, and no point is in the hole.
 */
#include "engine/ui/Spotlight.h"

#include "engine/draw/Batches.h"

#include <numbers>

COMPONENT(Spotlight)
COLUMNS(Spotlight, color, taps, center, half, soft, ring, ringColor)

// The hole's exponent: 2 is an ellipse, which would hide the ends of something wide; more fills the corners.
static float Roundness(Vec2 half) {
    float longer = std::max(half.x, half.y), shorter = std::max(std::min(half.x, half.y), 1.0f);
    // Half sizes of 200 and 100 give 2 + 3 * 0.8 = 4.4. Up to a ratio of 1.2 it stays 2, from 2.2
    // on it is 5.
    return 2 + 3 * std::clamp(longer / shorter - 1.2f, 0.0f, 1.0f);
}

bool Spotlight::InHole(Vec2 point) const {
    if (half.x <= 0 || half.y <= 0) return false;
    Vec2 away = (point - center) * Vec2{1 / half.x, 1 / half.y};
    float power = Roundness(half);
    return std::pow(std::abs(away.x), power) + std::pow(std::abs(away.y), power) < 1;
}

void Spotlight::Build(Batches& batches, const Matrix& toPixels, Color color) {
    Rect sheet = Owner().Rect();
    if (half.x <= 0 || half.y <= 0) return batches.Box(nullptr, toPixels, sheet, {}, color);

    constexpr int steps = 64;
    // The inverse of InHole's exponent n: cos to the power of 2/n, then of n, is cos squared,
    // which with sin squared makes 1. So the corners lie on the outline that InHole tests.
    float power = 2 / Roundness(half);
    auto around = [&](int step, float wider) {
        // The remainder makes corner 64 the same as corner 0, which closes the hole.
        float angle = static_cast<float>(step % steps) / steps * 2 * std::numbers::pi_v<float>, x = std::cos(angle), y = std::sin(angle);
        return center + Vec2{std::copysign(std::pow(std::abs(x), power), x), std::copysign(std::pow(std::abs(y), power), y)} *
                            (half + Vec2{wider, wider});
    };
    std::vector<Batches::Vertex> vertices;
    auto corner = [&](Vec2 point, Color tint, float alpha) {
        vertices.push_back(Batches::Vertex::At(toPixels(point), tint.WithAlpha(alpha)));
    };
    auto band = [&](Vec2 a, Vec2 b, Vec2 outerA, Vec2 outerB, Color tint, float inner, float outer) {
        corner(a, tint, inner);                      // two triangles
        corner(outerA, tint, outer);
        corner(outerB, tint, outer);
        corner(a, tint, inner);
        corner(outerB, tint, outer);
        corner(b, tint, inner);
    };
    // Far enough out to cover the sheet wherever the hole is; its edges clip the rest.
    float far = (sheet.Size().Length() + (center - sheet.Center()).Length()) * 1.5f;
    for (int step = 0; step < steps; ++step) {
        Vec2 a = around(step, 0), b = around(step + 1, 0), softA = around(step, soft), softB = around(step + 1, soft);
        band(a, b, softA, softB, color, 0, color.a);
        // Moves a point outwards along its ray: from a distance d of 1 or more to d + far.
        band(softA, softB, center + (softA - center) * (1 + far / std::max((softA - center).Length(), 1.0f)),
             center + (softB - center) * (1 + far / std::max((softB - center).Length(), 1.0f)), color, color.a, color.a);
    }
    for (int step = 0; ring > 0 && step < steps; ++step)
        band(around(step, -ring / 2), around(step + 1, -ring / 2), around(step, ring / 2), around(step + 1, ring / 2), ringColor,
             ringColor.a, ringColor.a);

    Rect before = batches.Clip();
    // The clip that was set before still counts, and is put back for whatever is drawn next.
    batches.SetClip(before.Intersection(toPixels.MapBounds(sheet)));
    batches.Triangles(nullptr, vertices);
    batches.SetClip(before);
}
