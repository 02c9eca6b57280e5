#pragma once

#include "engine/core/Precompiled.h"

#include "engine/core/Color.h"
#include "engine/core/Geometry.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

// How failed tests print these types. Defined here, so that all files agree.
inline void PrintTo(Vec2 point, std::ostream* out) { *out << "(" << point.x << ", " << point.y << ")"; }
inline void PrintTo(const Rect& box, std::ostream* out) {
    *out << "(" << box.low.x << ", " << box.low.y << ") to (" << box.high.x << ", " << box.high.y << ")";
}
inline void PrintTo(const Color& color, std::ostream* out) {
    *out << "rgba(" << color.r << ", " << color.g << ", " << color.b << ", " << color.a << ")";
}
