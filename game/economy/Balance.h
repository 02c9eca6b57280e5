#pragma once

#include <algorithm>
#include <cstdint>

// A balance after a change. It ends at the highest number that the save can hold, and never begins anew below 0.
inline int Changed(int balance, int change) {
    return static_cast<int>(std::clamp<int64_t>(static_cast<int64_t>(balance) + change, 0, INT32_MAX));
}
