#include "game/config/Text.h"

#include "game/core/TimeUtils.h"

#include <algorithm>
#include <cmath>

static bool IsGerman() { return LocalizationManager::Instance().GetCurrentLocale() == "de"; }

std::string Utils::FormatNumber(const FormatValue& number, std::string_view form) {
    std::string text = number.Text(form);
    if (!IsGerman()) return text;
    for (char& each : text) each = each == ',' ? '.' : each == '.' ? ',' : each;
    return text;
}

std::string Utils::FormatMoney(float amount) {
    std::string sign = amount < 0 ? "-" : "", number = FormatNumber(std::abs(amount), "N2");
    return IsGerman() ? sign + number + " $" : sign + "$" + number;
}

std::string CommonUtils::FormatLongToTimeStr(int64_t milliseconds, bool usingFullFormat) {
    int64_t minutes = std::max<int64_t>(milliseconds, 0) / 60'000, days = minutes / (24 * 60), hours = minutes / 60 % 24;
    minutes %= 60;
    if (days == 0) return FormatTime(milliseconds / 1000, "HH:mm:ss");

    std::string day = Text("&key.UI_common_time_d");
    if (usingFullFormat) return Format("{0}{1} {2:D2}:{3:D2}", days, day, hours, minutes);
    if (hours == 0 && minutes < 30) return Format("{0}{1}", days, day);
    std::string hour = Text("&key.UI_common_time_h");
    return Format("{0}{1} {2}{3}", days, day, std::max<int64_t>(hours, 1), hour);
}
