#include "game/config/Text.h"

#include "engine/core/Clock.h"
#include "game/config/LocaleConfigManager.h"
#include "tests/Fixture.h"

namespace {

struct TextTest : Fixture {
    TextTest() { LocaleConfigManager::Instance().InitConfigs(); }
};

TEST_F(TextTest, RemainingTimes) {
    constexpr int64_t minute = 60'000, hour = 60 * minute, day = 24 * hour;
    struct { int64_t left; bool full; const char* text; } cases[] = {
        {-5, false, "00:00:00"}, {day - 1, false, "23:59:59"}, {day, false, "1d"},
        {day + 45 * minute, false, "1d 1h"}, {2 * day + 5 * hour, false, "2d 5h"},
        {2 * day + 5 * hour, true, "2d 05:00"}};
    for (auto& each : cases) EXPECT_EQ(CommonUtils::FormatLongToTimeStr(each.left, each.full), each.text);
}

TEST_F(TextTest, NumbersMoneyAndDatesFollowTheLanguage) {
    constexpr int64_t now = 1'583'020'800'000, year = 366 * int64_t{86'400'000};   // 1 March 2020; the leap year that ends with it
    Clock::Instance().SetUtc(now);
    struct { const char* locale; const char* texts[4]; } cases[] = {
        {"en", {"1,234,567", "-$1,234.50", "1 Mar, 00:00", "1 Mar 2019, 00:00"}},
        {"de", {"1.234.567", "-1.234,50 $", "1. März, 00:00", "1. März 2019, 00:00"}}};
    for (auto& [locale, texts] : cases) {
        LocalizationManager::Instance().SetCurrentLocale(locale);
        EXPECT_EQ(Utils::FormatNumber(1'234'567), texts[0]);
        EXPECT_EQ(Utils::FormatMoney(-1234.5f), texts[1]);
        EXPECT_EQ(CommonUtils::MomentText(now), texts[2]);
        EXPECT_EQ(CommonUtils::MomentText(now - year), texts[3]);
    }
}

}  // namespace
