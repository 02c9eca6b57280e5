// For things that come back by themselves, one after the other, up to a maximum: energy, free tries. Times are milliseconds.
#pragma once

#include <cstdint>

struct Refill {
    int amount = 0;                                  // how many have come back since the last call
    int64_t since = 0;                               // when the current wait began; at the maximum, when that was reached

    // Time already waited counts towards the next one. `atOnce`: how many come back each time.
    static Refill After(int64_t since, int64_t period, int64_t now, int missing, int atOnce = 1);
};
