#include "game/core/MaskWord.h"

#include "tests/Fixture.h"

struct MaskWordTest : Fixture {};

TEST_F(MaskWordTest, FindsWordsInsideTexts) {
    auto& filter = MaskWord::Instance();
    filter.SetWords("abcd\r\n\r\nab\nÜBEL\n");
    struct { const char* text; const char* masked; } cases[] = {
        {"", ""}, {"xxABcx", "xx**cx"}, {"abcd", "****"}, {"abcabcd", "**c****"}, {"ababcd!", "******!"},
        {"a b", "a b"}, {"das ist übel 🍔", "das ist **** 🍔"}, {"\xff", "\xff"}};
    for (auto& each : cases) {
        EXPECT_EQ(filter.Format(each.text), each.masked);
        EXPECT_EQ(filter.Check(each.text), std::string(each.text) == each.masked) << each.text;
    }
}
