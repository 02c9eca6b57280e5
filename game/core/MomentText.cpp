#include "game/core/MomentText.h"

#include "game/config/Text.h"
#include "game/core/TextUtils.h"
#include "game/core/TimeUtils.h"

namespace CommonUtils {

static std::string MonthText(const DateTime& date) {
    std::string names = Text("UI_common_months");
    std::vector<std::string_view> months = Split(names, ' ');
    return std::string(months[static_cast<size_t>(date.month - 1) % months.size()]);
}

std::string MomentText(int64_t milliseconds) {
    DateTime date = ConvertToLocalTime(milliseconds);
    std::string month = MonthText(date), time = date.Text("HH:mm");
    if (date.year != ConvertToLocalTime(GetTimeStamp()).year) month += fmt::format(" {}", date.year);
    return Text("UI_common_moment", date.day, month, time);
}

}  // namespace CommonUtils
