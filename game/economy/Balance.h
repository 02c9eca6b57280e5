#pragma once

#include "game/core/Capped.h"

#include <algorithm>

// A balance after a change. It ends at the highest number that the save can hold, and never begins anew below 0.
inline int Changed(int balance, int change) { return std::max(0, CappedSum(balance, change)); }
