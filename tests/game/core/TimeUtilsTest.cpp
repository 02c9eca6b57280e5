/*
 * Checks dates, time zones, expiry and the texts of time spans against a clock that the tests set.
 * The clock and DateTime count milliseconds, while many of the helpers take or return seconds, so
 * the tests convert between them. Days are those of UTC unless the local kind is asked for.
 */
#include "game/core/TimeUtils.h"

#include "game/config/Text.h"
#include "tests/Fixture.h"
#include "tests/Zone.h"

namespace {

constexpr int64_t hour = 3'600'000, day = 24 * hour;

struct TimeUtilsTest : Fixture {};

}  // namespace

TEST_F(TimeUtilsTest, Dates) {
    DateTime date = DateTime::FromMilliseconds(1'583'020'805'250);
    EXPECT_EQ(date, (DateTime{2020, 3, 1, 0, 0, 5, 250}));
    EXPECT_EQ(date.AddDays(-1).Text("yyyy-MM-dd HH:mm:ss.fff h"), "2020-02-29 00:00:05.250 12");
    // Month 15 of 2019 is March 2020, and day 0 of it is the last day of February, the 29th.
    EXPECT_EQ((DateTime{2019, 15, 0}).ToMilliseconds(), (DateTime{2020, 2, 29}).ToMilliseconds());
    EXPECT_EQ(DateTime::FromMilliseconds(-1), (DateTime{1969, 12, 31, 23, 59, 59, 999}));
}

TEST(LocalTimeTest, FollowsSummerTime) {
    Engine engine{{.window = false, .sound = false}};   // uses the system's clock, which knows time zones
    Zone berlin("CET-1CEST,M3.5.0,M10.5.0/3");
    // The days on which the clocks change are tried at 0:00 and 4:00. Between 2:00 and 3:00 an
    // hour is missing in March and comes twice in October, so such a time has no single way back.
    for (DateTime local : {DateTime{2020, 1, 15, 12}, DateTime{2020, 7, 15, 12}, DateTime{2020, 3, 29}, DateTime{2020, 3, 29, 4},
                           DateTime{2020, 10, 25}, DateTime{2020, 10, 25, 4}})
        EXPECT_EQ(CommonUtils::ConvertToLocalTime(CommonUtils::ConvertDateTimeToTimeStampWithZone(local)), local);
    EXPECT_EQ(CommonUtils::ConvertDateTimeToTimeStampWithZone({2020, 7, 15, 12}), (DateTime{2020, 7, 15, 10}).ToMilliseconds());

    Zone azores("<-01>1<+00>,M3.5.0/0,M10.5.0/1");   // in this zone summer time begins at midnight
    // Both moments are still the evening of the 28th there, 22:00 and 23:30, and the next midnight
    // is asked for. It doesn't exist, as the clocks jump from 0:00 to 1:00, so the day begins at
    // that jump, 1:00 in UTC.
    for (DateTime utc : {DateTime{2020, 3, 28, 23}, DateTime{2020, 3, 29, 0, 30}})
        EXPECT_EQ(CommonUtils::GetLocalMidnight(utc.ToMilliseconds(), 1), (DateTime{2020, 3, 29, 1}).ToMilliseconds());
}

TEST_F(TimeUtilsTest, FetchedDataExpires) {
    Clock::Instance().SetUtc(1'000'000);
    // The clock stands at 1000 s and data lives for 60 s: 941 is 59 s old and fresh, 940 has
    // reached the limit. A time in the future or an unreadable one counts as expired.
    struct { const char* fetched; bool fresh; } cases[] = {
        {"1000", true}, {"941", true}, {"940", false}, {"1001", false}, {"", false}, {"soon", false}, {"99999999999999999999", false}};
    for (auto& each : cases) EXPECT_EQ(CommonUtils::IsLocalConfigValid(each.fetched, 60), each.fresh) << each.fetched;
    // One second after midnight, data from two seconds ago is stale though its 60 s aren't over.
    Clock::Instance().SetUtc(86'401'000);
    EXPECT_TRUE(CommonUtils::IsLocalConfigValid("86400", 60));
    EXPECT_FALSE(CommonUtils::IsLocalConfigValid("86399", 60)) << "from before midnight";
}

TEST_F(TimeUtilsTest, Spans) {
    EXPECT_EQ(CommonUtils::FormatTime(65, "m:ss"), "1:05");
    EXPECT_EQ(CommonUtils::FormatTime(-1, "HH:mm:ss"), "00:00:00");

    // Each unit takes what the larger ones in the format leave over. Without hours, 3725 s are 62
    // minutes and 5 s; after one day, 90060 s leave 61 minutes.
    struct { const char* format; int seconds; const char* text; } tokens[] = {
        {"%hh:%mm:%ss", 3725, "01:02:05"}, {"%mm:%ss", 3725, "62:05"}, {"%hh:%mm:%ss", 90000, "25:00:00"},
        {"%dD%hH", 90000, "1D1H"}, {"%dd %mm", 90060, "01 61"}, {"%s.%ms", 3, "3.0"}, {"%ms", 3, "3000"}};
    for (auto& each : tokens) EXPECT_EQ(Utils::GetTimeString(each.format, each.seconds), each.text) << each.format;
    EXPECT_EQ(TimeSpanExtensions::GetTimeStringByHourMinSec(90'065), "25:01:05");
}

TEST_F(TimeUtilsTest, DaysAreThoseOfUtc) {
    EXPECT_EQ(Utils::GetDayInterval(86'399, 86'400), 1);
    EXPECT_EQ(Utils::GetDayInterval(86'400, 172'799), 0);
    // The last millisecond of a day still has the coming midnight as its tomorrow; at midnight
    // itself it is the one after.
    Clock::Instance().SetUtc(3 * day - 1);
    EXPECT_EQ(Utils::GetTomorrowTimestamp(), 3 * 86'400);
    Clock::Instance().SetUtc(3 * day);
    EXPECT_EQ(Utils::GetTomorrowTimestamp(), 4 * 86'400);
}

TEST_F(TimeUtilsTest, TheNextLocalMidnightIsInTheFuture) {
    for (int ahead : {-10, 0, 10})
        for (int64_t hours : {1, 12, 23}) {
            Clock::Instance().SetUtc(10 * day + hours * hour, ahead * 3600);
            int64_t left = CommonUtils::GetTomorrowTimestamp(CommonUtils::DateTimeKind::Local) * 1000 - CommonUtils::GetTimeStamp();
            // With 10 hours ahead, 23:00 in UTC is 9:00 local time, which leaves 15 hours.
            EXPECT_EQ(left / hour, 24 - (hours + ahead + 24) % 24) << ahead << " " << hours;
        }
}
