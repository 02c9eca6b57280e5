#include "game/core/TimeUtils.h"

#include "engine/core/Clock.h"
#include "game/core/Format.h"
#include "game/core/TextUtils.h"

#include <algorithm>
#include <cmath>

static constexpr int64_t daySeconds = 86'400;

namespace CommonUtils {

int64_t GetTimeStamp() { return Clock::Instance().UtcNow(); }

DateTime ConvertToLocalTime(int64_t milliseconds) {
    return DateTime::FromMilliseconds(milliseconds + Clock::Instance().UtcOffset(milliseconds) * int64_t{1000});
}

int64_t ConvertDateTimeToTimeStampWithZone(const DateTime& local) {
    int64_t wall = local.ToMilliseconds();
    // The UTC offset must be that of the moment we look for: the first guess is close enough to find it.
    int64_t guess = wall - Clock::Instance().UtcOffset(wall) * int64_t{1000};
    int64_t found = wall - Clock::Instance().UtcOffset(guess) * int64_t{1000};
    // Where summer time begins at midnight, that day has no midnight: it begins when the clocks change.
    return ConvertToLocalTime(found).ToMilliseconds() == wall ? found : std::max(guess, found);
}

int64_t GetLocalMidnight(int64_t milliseconds, int days) {
    return ConvertDateTimeToTimeStampWithZone(ConvertToLocalTime(milliseconds).Midnight().AddDays(days));
}

int64_t GetTomorrowTimestamp(DateTimeKind kind) {
    int64_t now = GetTimeStamp();
    if (kind == DateTimeKind::Utc) return DateTime::FromMilliseconds(now).Midnight().AddDays(1).ToMilliseconds() / 1000;
    return GetLocalMidnight(now, 1) / 1000;
}

bool IsLocalConfigValid(std::string_view timeout, int CdTime) {
    std::optional<int64_t> fetched = ParseNumber<int64_t>(timeout);
    // A time in the future was stored while the device's clock was ahead.
    int64_t now = Utils::TotalSeconds();
    bool today = fetched && *fetched / daySeconds == now / daySeconds;   // seasons, sales and news begin at midnight
    return today && *fetched <= now && now - *fetched < CdTime;
}

std::string FormatTime(int64_t seconds, std::string_view pattern) {
    return DateTime::FromMilliseconds(std::max<int64_t>(seconds, 0) * 1000).Text(pattern);
}

}  // namespace CommonUtils

namespace Utils {

int64_t TotalSeconds() { return std::llrint(static_cast<double>(CommonUtils::GetTimeStamp()) / 1000); }

int64_t GetDayInterval(int64_t a, int64_t b) { return std::abs(GetDayBySeconds(a) - GetDayBySeconds(b)); }

DateTime Now() { return DateTime::FromMilliseconds(CommonUtils::GetTimeStamp()); }

double Countdown(const DateTime& date) { return static_cast<double>(date.ToMilliseconds() - CommonUtils::GetTimeStamp()) / 1000; }

double Countdown(int64_t seconds) { return Countdown(ParseTime(seconds)); }

std::string GetTimeStampDateString(double milliseconds, std::string_view pattern) {
    int64_t offset = Clock::Instance().UtcOffset(CommonUtils::GetTimeStamp()) * int64_t{1000};
    return DateTime::FromMilliseconds(static_cast<int64_t>(milliseconds) + offset).Text(pattern);
}

std::string GetTimeString(std::string_view format, int64_t seconds) {
    std::string text(format);
    auto replace = [&text](std::string_view token, const std::string& value) {
        bool any = false;
        for (size_t at = 0; (at = text.find(token, at)) != std::string::npos; at += value.size()) {
            text.replace(at, token.size(), value);
            any = true;
        }
        return any;
    };

    // "%ms" goes first, or its beginning would be taken for the minutes.
    bool underSeconds = text.find("%s") != std::string::npos;
    replace("%ms", std::to_string(underSeconds ? 0 : seconds * 1000));

    constexpr struct {
        std::string_view two, one;
        int64_t length;
    } units[] = {{"%dd", "%d", daySeconds}, {"%hh", "%h", 3600}, {"%mm", "%m", 60}, {"%ss", "%s", 1}};
    int64_t rest = seconds;
    for (auto& unit : units) {
        int64_t count = rest / unit.length;
        if (replace(unit.two, Format("{0:D2}", count)) || replace(unit.one, std::to_string(count))) rest %= unit.length;
    }
    return text;
}

}  // namespace Utils

namespace TimeSpanExtensions {

std::string GetTimeStringByHourMinSec(int64_t seconds) { return Utils::GetTimeString("%hh:%mm:%ss", std::max<int64_t>(seconds, 0)); }

std::string GetDateTimeString(int64_t seconds) {
    return Utils::ParseTime(seconds).Text("yyyy/M/d HH:mm:ss");
}

}  // namespace TimeSpanExtensions
