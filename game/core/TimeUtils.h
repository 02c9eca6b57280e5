// Time as the game reckons it: stamps are milliseconds since 1970 UTC, the server's data count seconds.
#pragma once

#include "game/core/DateTime.h"

namespace CommonUtils {

int64_t GetTimeStamp();   // now
inline constexpr int64_t EndOfTime = 253'402'300'799'999;   // with the year 9999: the last moment that can be shown

// Between stamps and the clock on the player's wall, whatever the season.
DateTime ConvertToLocalTime(int64_t milliseconds);
int64_t ConvertDateTimeToTimeStampWithZone(const DateTime& local);
int64_t GetLocalMidnight(int64_t milliseconds, int days = 0);   // when that day began there, or another one so many days later

// Seconds since 1970 at the next midnight of that clock.
enum class DateTimeKind { Utc, Local };
int64_t GetTomorrowTimestamp(DateTimeKind kind);

// Whether what was fetched at `timeout`, a text of UTC seconds, is younger than `CdTime` seconds.
bool IsLocalConfigValid(std::string_view timeout, int CdTime);

// What is left of a span: "01:02:05", from a day on "2d 5h", or in full "2d 05:07".
std::string FormatLongToTimeStr(int64_t milliseconds, bool usingFullFormat = false);
// Seconds as a time of day, by a pattern such as "m:ss"; below 0 it is 0.
std::string FormatTime(int64_t seconds, std::string_view pattern);

}  // namespace CommonUtils

namespace Utils {

int64_t TotalSeconds();   // now
inline int64_t GetTimeStamp() { return CommonUtils::GetTimeStamp(); }

// Days are those of UTC, times are its seconds.
inline int64_t GetDayBySeconds(int64_t seconds) { return seconds / 86'400; }
int64_t GetDayInterval(int64_t a, int64_t b);
inline int64_t GetTomorrowTimestamp() { return CommonUtils::GetTomorrowTimestamp(CommonUtils::DateTimeKind::Utc); }

inline DateTime ParseTime(int64_t seconds) { return DateTime::After1970(seconds * 1000); }
DateTime Now();
// Seconds from now to then, and from then to now; below 0 when it lies on the other side.
double Countdown(const DateTime& date);
double Countdown(int64_t seconds);

// On the player's clock, with today's distance from UTC.
std::string GetTimeStampDateString(double milliseconds, std::string_view pattern);
// Fills %d, %h, %m, %s (or %dd ... for two digits) and %ms. The largest one named carries all that is above it:
// "%mm:%ss" of 3725 is "62:05".
std::string GetTimeString(std::string_view format, int64_t seconds);

}  // namespace Utils

namespace TimeSpanExtensions {

std::string GetTimeStringByHourMinSec(int64_t seconds);   // "25:01:05"
std::string GetDateTimeString(int64_t seconds);           // "2020/4/9 07:05:00", UTC

}  // namespace TimeSpanExtensions
