// Days in UTC, by the server's clock, since anybody can set this device's. Before the server has told its time no day begins
// (ServerClock.h). Times are milliseconds since 1970.
#pragma once

#include <cstdint>

namespace GameDay {

constexpr int64_t hour = 3'600'000, day = 24 * hour;

int64_t Now();
int64_t Guess();                                     // for presents and tasks: who plays without a server has his days, too

int Number(int64_t time);                            // of its day
bool IsToday(int64_t time);
int64_t Midnight(int64_t time);                      // when its day began
int64_t AfterDay(int64_t time);                      // when the next day begins

}  // namespace GameDay
