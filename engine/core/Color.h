#ifndef ENGINE_CORE_COLOR_H   // no #pragma once: ccache shares the tests' precompiled header, which includes this, between checkouts
#define ENGINE_CORE_COLOR_H

#include <string_view>

// A colour with channels from 0 to 1, not premultiplied by its alpha.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    // Reads "#RGB", "#RRGGBB" or "#RRGGBBAA", with or without "#"; returns `otherwise` for anything else.
    static Color FromHex(std::string_view text, Color otherwise);
    static Color FromHex(std::string_view text) { return FromHex(text, Color()); }

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    friend constexpr Color operator*(Color p, Color q) { return {p.r * q.r, p.g * q.g, p.b * q.b, p.a * q.a}; }
    constexpr bool operator==(const Color&) const = default;
};

constexpr Color Lerp(Color p, Color q, float t) {
    return {p.r + (q.r - p.r) * t, p.g + (q.g - p.g) * t, p.b + (q.b - p.b) * t, p.a + (q.a - p.a) * t};
}

#endif
