#include "game/net/GameDay.h"

#include "game/core/TimeUtils.h"
#include "game/net/APIManager.h"
#include "game/ui/windows/CommonTextUIController.h"

static constexpr int64_t hour = 3'600'000, day = 24 * hour;

int64_t GameDay::Now() { return APIManager::Instance().GetServerTime(); }

bool GameDay::MayGiveGems() {
    bool may = APIManager::Instance().KnowsServerTime();
    if (!may) CommonUtils::ShowCommonWarning("UI_gems_need_server");
    return may;
}

int GameDay::Number(int64_t time) { return static_cast<int>(time / day); }

bool GameDay::IsToday(int64_t time) { return Number(time) == Number(Now()); }

int64_t GameDay::Midnight(int64_t time) { return CommonUtils::ConvertDateTimeToTimeStampWithZone(CommonUtils::ConvertToLocalTime(time).Midnight()); }

int64_t GameDay::Monday(int64_t time) {
    DateTime today = CommonUtils::ConvertToLocalTime(time).Midnight();
    return CommonUtils::ConvertDateTimeToTimeStampWithZone(today.AddDays(-((today.DayOfWeek() + 6) % 7)));
}

int64_t GameDay::AfterDay(int64_t midnight) { return Midnight(midnight + day + day / 2); }

int64_t GameDay::AfterWeek(int64_t monday) { return Midnight(monday + 7 * day + day / 2); }
