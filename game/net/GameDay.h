// Days, for whatever the game gives once in each: by the server's clock, since anybody can set this device's. Times are milliseconds
// since 1970.
#pragma once

#include <cstdint>

namespace GameDay {

int64_t Now();
// Gems wait until the server has told the time once in this run; nothing else does. Says so to the player when it has not.
bool MayGiveGems();

int Number(int64_t time);                            // of the day in UTC
bool IsToday(int64_t time);                          // in UTC
int64_t Midnight(int64_t time);                      // when the player's own day began that holds `time`
int64_t Monday(int64_t time);                        // when his week began
// When the next one begins. Two days of a year have 23 or 25 hours.
int64_t AfterDay(int64_t midnight);
int64_t AfterWeek(int64_t monday);

}  // namespace GameDay
