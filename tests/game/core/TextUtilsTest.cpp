/*
 * Feeds the text helpers with good, odd and broken input and compares the results. Reading is
 * lenient: what can't be understood becomes 0, an empty value or a default, and nothing is thrown.
 * Where something is written as well as read, the way back is checked too.
 */
#include "game/core/TextUtils.h"

#include "tests/Fixture.h"

using namespace CommonUtils;

struct TextUtilsTest : Fixture {};

TEST_F(TextUtilsTest, ReadsNumbers) {
    // Blanks around the number and one sign are accepted, anything else makes the whole text 0.
    // The last case is one more than an int can hold.
    struct { const char* text; int number; } cases[] = {
        {"12", 12}, {" +12\r\n", 12}, {"-3", -3}, {"", 0}, {"12x", 0}, {"1.5", 0}, {"+-3", 0}, {"2147483648", 0}};
    for (auto& each : cases) EXPECT_EQ(StringToInt(each.text), each.number) << each.text;
    EXPECT_EQ(Parse<float>("1.5"), 1.5f);
    EXPECT_EQ(Parse<uint64_t>("18446744073709551615"), UINT64_MAX);
    EXPECT_TRUE(Parse<bool>(" tRue "));
    // Empty and unreadable pieces keep their place as 0, so later numbers don't move up.
    EXPECT_EQ(StringToIntList("1,,x,4"), (std::vector{1, 0, 0, 4}));
    int start = 5, end = 5;
    GetStartAndEndValue("[3,12]", start, end);
    EXPECT_EQ(std::pair(start, end), std::pair(3, 12));
    ExpectLog("\"3\" is not a range");
    // A bad range sets both ends to 0; the 3 and 12 from before don't stay.
    GetStartAndEndValue("3", start, end);
    EXPECT_EQ(std::pair(start, end), std::pair(0, 0));
}

TEST_F(TextUtilsTest, Email) {
    for (const char* good : {"a@bc.de", " first.last-name_2@mail.example.com ", "x+y@b.info", "jörg@müller.de"})
        EXPECT_TRUE(IsEmail(good)) << good;
    for (const char* bad : {"", "a", "@bc.de", "a@", "a@bc", "a@bc.d", "a@bc.d3", ".a@bc.de", "a.@bc.de", "a+@bc.de", "a@-bc.de",
                            "a@bc..de", "a b@bc.de", "a@b@c.de", "a@bc.abcdefghij"})
        EXPECT_FALSE(IsEmail(bad)) << bad;
    // A very long text must get its answer too.
    EXPECT_FALSE(IsEmail(std::string(1'000'000, 'a')));
}

TEST_F(TextUtilsTest, Colors) {
    EXPECT_EQ(HexToColor("FF2F2F"), (Color{1, 47 / 255.0f, 47 / 255.0f, 1}));
    // Missing digits are filled up: 0 for the colours, FF for the opacity.
    EXPECT_EQ(HexToColor("12"), HexToColor("120000FF"));
    // Only the first eight digits count, so the opacity is 00 and the 99 is ignored.
    EXPECT_EQ(HexToColor("0000000099"), (Color{0, 0, 0, 0}));
    EXPECT_EQ(HexToColor("red"), Color());
}

TEST_F(TextUtilsTest, PlayerCodes) {
    for (uint64_t id : {uint64_t{0}, uint64_t{1234567}, UINT64_MAX}) EXPECT_EQ(Utils::StringToPlayerId(Utils::PlayerIdToString(id)), id);
    EXPECT_FALSE(Utils::StringToPlayerId("xyz"));
}

TEST_F(TextUtilsTest, Links) {
    using Values = std::vector<std::pair<std::string, std::string>>;
    EXPECT_EQ(Utils::ParseQueryString("https://a.b/c?couponId=12&route=coupon"), (Values{{"couponId", "12"}, {"route", "coupon"}}));
    // A part with no value, or with a second equals sign, keeps its name and gets an empty value.
    EXPECT_EQ(Utils::ParseQueryString("a=b=c&d"), (Values{{"a", ""}, {"d", ""}}));
    EXPECT_EQ(Utils::CombineQuery({{"name", "Soup & Co"}, {"b", "ü"}}), "name=Soup+%26+Co&b=%C3%BC");
}

TEST_F(TextUtilsTest, AKeyNamesASetOfNumbers) {
    std::vector<int> numbers{3, 1, 2};
    // The numbers are sorted first, so the same set gives the same key in any order.
    EXPECT_EQ(GetUniqueKey(numbers), "1#2#3#");
}
