// Dates as players read them.
#pragma once

#include <cstdint>
#include <string>

namespace CommonUtils {

std::string MomentText(int64_t milliseconds);   // on the player's clock: "25 Dec, 12:00"; in another year "25 Dec 2025, 12:00"

}  // namespace CommonUtils
