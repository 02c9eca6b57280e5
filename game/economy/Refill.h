// What comes back by itself, one after the other, until there is the most of it: energy, free tries. Times are the server's, in
// milliseconds.
#pragma once

#include <cstdint>

struct Refill {
    int comes = 0;                                   // so many since the last look
    int64_t since = 0;                               // when the wait that runs now has begun

    // The part of a wait that is over already counts for the next one. `atOnce`: so many each time.
    static Refill After(int64_t since, int64_t period, int64_t now, int missing, int atOnce = 1);
};
