// Days in UTC, by the server's clock, since anybody can set this device's. Before the server has told its time no day begins
// (ServerClock.h). Times are milliseconds since 1970.
#pragma once

#include <cstdint>

namespace GameDay {

constexpr int64_t hour = 3'600'000, day = 24 * hour;

int64_t Now();
// For presents, tasks and energy: who plays without a server has his days, too. While its answer is awaited the time that he had
// without it (`known`) goes on: else his day would begin anew at each start.
int64_t Guess(int64_t known = 0);

int Number(int64_t time);                            // of its day
bool IsToday(int64_t time);
int64_t Midnight(int64_t time);                      // when its day began
int64_t AfterDay(int64_t time);                      // when the next day begins

}  // namespace GameDay
