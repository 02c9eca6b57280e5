// Days, for whatever the game gives once in each: by the server's clock and in UTC, since anybody can set this device's time and zone.
// Before the server has told its time no day begins (ServerClock.h). Times are milliseconds since 1970.
#pragma once

#include <cstdint>

namespace GameDay {

constexpr int64_t hour = 3'600'000, day = 24 * hour;

int64_t Now();
// Gems wait until a server has told the time once, in this run or an earlier one: before that, days come by this device's clock.
// Nothing else waits. Says so to the player.
bool MayGiveGems();

int Number(int64_t time);                            // of its day
bool IsToday(int64_t time);
bool IsWithin(int days, int64_t time);               // the last so many, today included
int64_t Midnight(int64_t time);                      // when its day began
int64_t Monday(int64_t time);                        // when its week began
int64_t AfterDay(int64_t time);                      // when the next day begins
int64_t AfterWeek(int64_t time);

}  // namespace GameDay
