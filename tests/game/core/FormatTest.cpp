#include "game/core/Format.h"

#include <gtest/gtest.h>

#include <climits>

TEST(FormatTest, FillsSlots) {
    EXPECT_EQ(Format("{0:D2}:{1:D2}", 5, 123), "05:123");
    EXPECT_EQ(Format("{0:N0} {0:F1} {0}", 1234567.25), "1,234,567 1234567.3 1234567.25");
    EXPECT_EQ(Format("{0:N0}|{1:N0}|{2:N2}", INT64_MIN, 999, -0.004), "-9,223,372,036,854,775,808|999|0.00");
    EXPECT_EQ(Format("{0:0.##} {1:0.##} {2:#0.0} {3:000}", 1.5f, 90.0, 0.05, 7), "1.5 90 0.1 007");
    EXPECT_EQ(Format("{1}{0}{1}", "a", std::string("b")), "bab");
    EXPECT_EQ(Format("%s of %S", 1, true), "1 of True");
    EXPECT_EQ(Format("{{{0}}}", 0.1f), "{0.1}");
}

TEST(FormatTest, KeepsWhatItCannotFill) {
    EXPECT_EQ(Format("{\"json\":\"%s {0}\"}"), "{\"json\":\"%s {0}\"}");
    for (std::string_view pattern : {"{", "}", "{1}", "{x}", "{}", "{0", "{-1}", "{99999999999}", "a { b }"})
        EXPECT_EQ(Format(pattern, 5), pattern);
    EXPECT_EQ(Format("%s %s {0:Q7} {0:D99}", 5), "5 %s 5 5");
}
