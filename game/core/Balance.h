#pragma once

#include "game/core/Capped.h"

#include <algorithm>

// A balance after a change, kept between 0 and the highest number that the save can hold.
inline int AddClamped(int balance, int change) { return std::max(0, CappedSum(balance, change)); }
