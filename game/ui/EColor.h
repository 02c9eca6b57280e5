// Text colours with a fixed meaning throughout the game.
#pragma once

#include "engine/core/Color.h"

namespace EColor {

// Turns channels of 0 to 255 into floats of 0 to 1: 198 becomes 198 / 255, about 0.776. The casts
// come before the division, as dividing ints would give 0 for any channel below 255.
constexpr Color Of(int red, int green, int blue) {
    return {static_cast<float>(red) / 255, static_cast<float>(green) / 255, static_cast<float>(blue) / 255};
}

inline constexpr Color NOT_HAS_COINS = Of(198, 59, 53);
inline constexpr Color TABVIEW_CLOSE_TEXT = Of(255, 255, 255), TABVIEW_CLOSE_SHADOW = Of(123, 72, 39);
inline constexpr Color TABVIEW_OPEN_TEXT = Of(166, 80, 26), TABVIEW_OPEN_SHADOW = Of(255, 191, 40);
inline constexpr Color BUTTON_GREEN_TEXT = Of(40, 68, 22), BUTTON_GREEN_SHADOW = Of(151, 212, 74);
inline constexpr Color BUTTON_GRAY_TEXT = Of(38, 59, 83), BUTTON_GRAY_SHADOW = Of(162, 183, 207);

}  // namespace EColor
