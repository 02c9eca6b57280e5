/*
 * Checks how text is cut into letters and how wide they are. A letter here is a piece drawn as
 * one, with its advance and the number of characters it covers, so an accent or a joined emoji
 * adds characters but no letter. Widths are compared with each other rather than with fixed
 * numbers.
 */
#include "engine/draw/Font.h"

#include "tests/Fixture.h"

namespace {

struct FontTest : Fixture {
    std::vector<Font::Letter> Shape(const std::string& text) {
        std::vector<Font::Letter> letters;
        Font::Standard().Shape(text, letters);
        return letters;
    }
    float Width(const std::string& text) {
        float width = 0;
        for (const Font::Letter& letter : Shape(text)) width += letter.advance;
        return width;
    }
};

TEST_F(FontTest, JoinedCharactersAreOneLetter) {
    struct Case {
        const char* text;
        size_t pieces;
        int characters;
    };
    // The family has three people and two joiners, which with the x makes six characters in two
    // pieces; a joined Arabic word is one piece too. A byte that isn't UTF-8 counts as one
    // character. The last text is split because "\xFFb" would be a single escape.
    for (const Case& each : {Case{"Hi!", 3, 3}, {"Größe", 5, 5}, {"e\u0301a", 2, 3}, {"👍🏽👍", 2, 3}, {"🇫🇷🇩🇪", 2, 4}, {"👨‍👩‍👧x", 2, 6}, {"1️⃣2", 2, 4},
                             {"مرحبا 12", 4, 8}, {"नमस्ते", 1, 6}, {"น้ำ", 1, 3}, {"你好", 2, 2}, {"a\xFF" "b", 3, 3}}) {
        std::vector<Font::Letter> letters = Shape(each.text);
        int characters = 0;
        for (const Font::Letter& letter : letters) {
            characters += letter.characters;
            EXPECT_GT(letter.advance, 0) << each.text;
        }
        EXPECT_EQ(letters.size(), each.pieces) << each.text;
        EXPECT_EQ(characters, each.characters) << each.text;
    }
}

// The usual font lacks "\u0336", which strikes a letter through.
TEST_F(FontTest, NoBoxFollowsAnAccentedLetter) {
    // A box drawn for the missing mark would add its own width; half a letter is allowed.
    for (const char* accented : {"n\u0303", "n\u0336", "n\u0336\u0303"}) EXPECT_LT(Width(accented), 1.5f * Width("n")) << accented;
}

TEST_F(FontTest, LettersAreKernedButDigitsAreNot) {
    EXPECT_LT(Width("AV"), Width("A") + Width("V") - 0.05f);
    EXPECT_FLOAT_EQ(Width("1111"), 4 * Width("1"));
}

TEST_F(FontTest, ANumberThatCountsKeepsItsWidth) { EXPECT_FLOAT_EQ(Width("1,111 of 11:11"), Width("4,470 of 04:29")); }

TEST_F(FontTest, AMinusIsAsWideAsAPlus) {
    // A hyphen before a number counts as a minus at the start of a line; between two numbers it
    // stays narrow.
    EXPECT_FLOAT_EQ(Width("-5\n-30 %"), Width("−5\n−30 %"));
    EXPECT_LT(Width("1-5"), Width("1−5"));           // from 1 to 5
}

TEST_F(FontTest, AMissingFontIsLoggedOnce) {
    ExpectLog("This machine has no font Nowhere-Bold");
    EXPECT_EQ(Font::Find("Nowhere-Bold"), nullptr);
    // The second try gives null again, but no second line.
    EXPECT_EQ(Font::Find("Nowhere-Bold"), nullptr);
    EXPECT_EQ(Font::Find("Quicksand-Bold"), &Font::Standard());
}

}  // namespace
