#include "game/economy/Refill.h"

#include <algorithm>

Refill Refill::After(int64_t since, int64_t period, int64_t now, int missing, int atOnce) {
    // `since` lies in the future after a clock that was ahead, and is 0 if the maximum was raised before anything was spent.
    if (since <= 0 || since > now) since = now;
    if (period < 1 || missing < 1) return {0, since};
    const int64_t needed = (int64_t{missing} + atOnce - 1) / std::max(1, atOnce), periods = std::min((now - since) / period, needed);
    return {static_cast<int>(std::min<int64_t>(periods * atOnce, missing)), since + periods * period};
}
