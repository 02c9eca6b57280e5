// Times and dates. Timestamps are milliseconds since 1970 UTC; the server's data are in seconds.
#pragma once

#include "game/core/DateTime.h"

namespace CommonUtils {

int64_t GetTimeStamp();   // now
inline constexpr int64_t EndOfTime = 253'402'300'799'999;   // the end of the year 9999, the last moment that can be shown

// Between timestamps and the player's local time, summer time included.
DateTime ConvertToLocalTime(int64_t milliseconds);
int64_t ConvertDateTimeToTimeStampWithZone(const DateTime& local);
int64_t GetLocalMidnight(int64_t milliseconds, int days = 0);   // when that local day began, or the day `days` later

// The next midnight, UTC or local, in seconds since 1970.
enum class DateTimeKind { Utc, Local };
int64_t GetTomorrowTimestamp(DateTimeKind kind);

// Whether data fetched at `timeout` (UTC seconds, as text) is less than `CdTime` seconds old, and from today.
bool IsLocalConfigValid(std::string_view timeout, int CdTime);

// Seconds as a time of day, by a pattern such as "m:ss"; a negative number counts as 0.
std::string FormatTime(int64_t seconds, std::string_view pattern);

}  // namespace CommonUtils

namespace Utils {

int64_t TotalSeconds();   // now
inline int64_t GetTimeStamp() { return CommonUtils::GetTimeStamp(); }

// UTC days and UTC seconds.
inline int64_t GetDayBySeconds(int64_t seconds) { return seconds / 86'400; }
int64_t GetDayInterval(int64_t a, int64_t b);
inline int64_t GetTomorrowTimestamp() { return CommonUtils::GetTomorrowTimestamp(CommonUtils::DateTimeKind::Utc); }

inline DateTime ParseTime(int64_t seconds) { return DateTime::FromMilliseconds(seconds * 1000); }
DateTime Now();
// Seconds from now until then; negative if it is past.
double Countdown(const DateTime& date);
double Countdown(int64_t seconds);

// In the player's local time, with today's offset from UTC.
std::string GetTimeStampDateString(double milliseconds, std::string_view pattern);
// Fills %d, %h, %m, %s (or %dd ... for two digits) and %ms. The largest unit in `format` includes all larger ones:
// "%mm:%ss" of 3725 is "62:05".
std::string GetTimeString(std::string_view format, int64_t seconds);

}  // namespace Utils

namespace TimeSpanExtensions {

std::string GetTimeStringByHourMinSec(int64_t seconds);   // "25:01:05"
std::string GetDateTimeString(int64_t seconds);           // "2020/4/9 07:05:00", UTC

}  // namespace TimeSpanExtensions
