#include "game/economy/Refill.h"

#include <algorithm>

Refill Refill::After(int64_t since, int64_t period, int64_t now, int missing, int atOnce) {
    // `since` lies in the future after a clock that was ahead, and is 0 if the maximum was raised before anything was spent.
    if (since <= 0 || since > now) since = now;
    int64_t periods = period > 0 ? (now - since) / period : 0;
    if (periods < 1 || missing < 1) return {0, since};
    int64_t amount = std::min<int64_t>(periods, missing) * atOnce;
    return amount < missing ? Refill{static_cast<int>(amount), since + periods * period} : Refill{missing, now};
}
