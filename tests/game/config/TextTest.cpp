#include "game/config/Text.h"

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

TEST_F(TextTest, NumbersAndMoneyFollowTheLanguage) {
    struct { const char *locale, *number, *money; } cases[] = {{"en", "1,234,567", "-$1,234.50"}, {"de", "1.234.567", "-1.234,50 $"}};
    for (auto& [locale, number, money] : cases) {
        LocalizationManager::Instance().SetCurrentLocale(locale);
        EXPECT_EQ(Utils::FormatNumber(1'234'567), number);
        EXPECT_EQ(Utils::FormatMoney(-1234.5f), money);
    }
}

}  // namespace
