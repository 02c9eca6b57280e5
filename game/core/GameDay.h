// Days in UTC, by the server's clock, since the player can change this device's. Until the server has told its time, only the time that
// the game runs counts (game/core/ServerClock.h). Times are milliseconds since 1970.
#pragma once

#include <cstdint>

namespace GameDay {

constexpr int64_t hour = 3'600'000, day = 24 * hour;

int64_t Now();
// For presents, tasks, energy and income, which go on by this device's clock if there is no server. While its first answer is awaited,
// the result is not before `known`, the time reached earlier without a server: otherwise each start would begin the same day again.
int64_t Guess(int64_t known = 0);

int Number(int64_t time);                            // days since 1970
int LocalNumber(int64_t time);                       // the same, for days that begin at midnight on the player's clock
bool IsToday(int64_t time);
int64_t Midnight(int64_t time);                      // the start of its day
int64_t NextMidnight(int64_t time);                  // the start of the next day

}  // namespace GameDay
