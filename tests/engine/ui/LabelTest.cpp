/*
 * Checks how labels break, order, measure, translate and draw their text. Some tests shape a text
 * with the standard font, break it into lines directly and compare these as a string with a bar
 * after each line. Others build a label from XML, let it lay itself out and ask for its text,
 * bounds or links. The rest render a label to pixels and measure where its ink lies. Layout
 * depends on the standard font, so rooms are given as sample texts instead of numbers.
 */
#include "engine/ui/Label.h"

#include "engine/data/Utf8.h"
#include "engine/draw/Screen.h"
#include "tests/Fixture.h"

namespace {

struct LabelTest : Fixture {
    // Builds a new label at each call and leaves the earlier ones in place. The attributes are
    // pasted into the tag as they are, so quotes in them have to match.
    Label& Make(const std::string& attributes) { return *FromXml("<label name=\"Label\" " + attributes + "/>").Get<Label>(); }

    static float WidthOf(const std::string& text) {   // as a fraction of the font size
        std::vector<Font::Letter> letters;
        Font::Standard().Shape(text, letters);
        // Starts a little above zero, so that a text fits a room measured from the same text in
        // spite of rounding.
        float width = 0.001f;
        for (const Font::Letter& letter : letters) width += letter.advance;
        return width;
    }

    // The lines of `text` as they are seen, in a room as wide as `widest`.
    static std::string Lines(const std::string& text, const std::string& widest) {
        std::vector<Font::Letter> letters;
        Font::Standard().Shape(text, letters);
        TextLines lines;
        lines.Break(Font::Standard(), letters, WidthOf(widest));
        return Seen(text, lines);
    }

    // Turns lines back into text. A letter knows the index of its first character, so one made of
    // several characters shows just that one. The bar comes after each line: an empty line is a
    // lone bar, and an empty text without lines gives an empty string.
    static std::string Seen(const std::string& text, const TextLines& lines) {
        std::u32string characters;
        // NextCharacter moves `at` forward itself.
        for (size_t at = 0; at < text.size();) characters += NextCharacter(text, at);
        std::string seen;
        for (const TextLines::Line& line : lines.Lines()) {
            for (int i = line.begin; i < line.end; ++i) AppendCharacter(seen, characters[lines.Letters()[i].character]);
            seen += '|';
        }
        return seen;
    }
};

TEST_F(LabelTest, LinesEndWhereReadersExpectIt) {
    // `room` is a text whose width is the width of the line, and `lines` is what Seen returns.
    struct Case {
        const char *text, *room, *lines;
    };
    // Blanks at a break belong to no line. A word wider than the room is cut, and the next word
    // doesn't join its rest: "endl|ess|wor|ds|". A closing mark can't begin a line, so 你 stands
    // alone and 好 goes down with its mark. A number stays with the word after it while both fit:
    // "missing 16" would fit, yet 16 moves down to "leaves". Numbers among themselves may part, as
    // in "10 20 30|40|".
    for (const Case& each : {Case{"one two three", "one two", "one two|three|"}, {"one two   three", "one two", "one two|three|"},
                             {"endless words", "endl", "endl|ess|wor|ds|"}, {"a\n\nb", "aaaa", "a||b|"}, {"well-known", "well-kn", "well-|known|"},
                             {"你好！世界", "你好", "你|好！|世界|"}, {"ab (cd) ef", "ab (", "ab|(cd)|ef|"}, {"", "a", ""},
                             {"missing 16 leaves", "missing 16", "missing|16 leaves|"}, {"16 leaves", "leaves", "16|leaves|"},
                             {"is 16 leaves", "is 16", "is|16|leav|es|"}, {"a b (8)", "b (8)", "a|b (8)|"},
                             {"10 20 30 40", "10 20 30", "10 20 30|40|"}, {"i WWWW", "i WWW", "i|WWW|W|"}, {"so 'tis", "so 'ti", "so|'tis|"}})
        EXPECT_EQ(Lines(each.text, each.room), each.lines) << each.text;
}

struct ShownLabel : Label {   // gives access to a protected member
    // The expression &ShownLabel::lines passes the check for protected access, as it names the
    // derived class, but its type is a pointer to a member of Label. So it works on a plain Label
    // without a cast.
    static const TextLines& LinesOf(const Label& label) { return label.*&ShownLabel::lines; }
};

TEST_F(LabelTest, ShortTextsHaveEvenLinesOrOneForEachSentence) {
    struct Case {
        const char *text, *room, *lines;
    };
    // Filling the first line as far as it goes would leave "boxes." alone in the second, so the
    // break moves forward to even them out. A sentence that fits gets its own line, and one that
    // doesn't is evened out by itself: "It's here!|Each photo|now has a gift.|".
    for (const Case& each : {Case{"Win levels to reach these boxes.", "Win levels to reach these", "Win levels to|reach these boxes.|"},
                             {"You have ten keys. They open it.", "You have ten keys.", "You have ten keys.|They open it.|"},
                             {"Is it warm? Then I sit down.", "Is it warm? Then I sit", "Is it warm?|Then I sit down.|"},
                             {"Hot! Let's hear what they say.", "Hot! Let's hear what they", "Hot! Let's hear|what they say.|"},
                             {"Now!\nTake a raw patty.", "Take a raw patty", "Now!|Take a|raw patty.|"},
                             {"It's here! Each photo now has a gift.", "Each photo now", "It's here!|Each photo|now has a gift.|"},
                             {"Donaudampfschiff on it", "Donaudampfschiff on", "Donaudampfschiff|on it|"},   // no word is cut for it
                             {"1,000 coins more", "1,000 coins mo", "1,000 coins|more|"},                     // nor a number parted from it
                             {"你好世界你好世", "你好世界你好", "你好世界|你好世|"},
                             {"aa bb cc dd ee ff gg hh i", "aa bb", "aa bb|cc dd|ee ff|gg hh|i|"}}) {   // long texts fill their lines
        // WidthOf counts in font sizes, so at size 20 it is multiplied by 20.
        Label& label = Make(fmt::format(R"(size="{} 200" fontSize="20" wrap="1" align="center")", WidthOf(each.room) * 20));
        label.SetText(each.text);
        float height = label.PreferredHeight(label.Owner().Size().x);
        // Called for its effect: it lays out the text, and the next line reads the lines it made.
        label.Bounds();
        EXPECT_EQ(Seen(each.text, ShownLabel::LinesOf(label)), each.lines);
        // Evening out must not change the number of lines, so the height asked for before the
        // layout has to hold after it.
        EXPECT_EQ(label.PreferredHeight(label.Owner().Size().x), height) << each.text;
    }
}

// Each of these words is a single Letter, which Lines shows as its first character.
TEST_F(LabelTest, RightToLeftTextIsInReadingOrder) {
    struct Case {
        const char *text, *seen;
    };
    // Letters are listed from left to right as seen, so the first Hebrew word comes last. The
    // first word sets the direction of the whole line: after "one" the line runs to the right and
    // just the Hebrew words inside it swap places. Numbers and English words keep their own order
    // within a line that runs to the left.
    for (const Case& each : {Case{"אב גד הו", "ה ג א|"}, {"אב 12 גד", "ג 12 א|"}, {"one אב גד two", "one ג א two|"}, {"אב one two גד", "ג one two א|"},
                             {"אב 3.50", "3.50 א|"}, {"price: אב 12", "price: 12 א|"}})
        EXPECT_EQ(Lines(each.text, "wwwwwwwwwwwwwwwwwwww"), each.seen) << each.text;
}

TEST_F(LabelTest, OnlyKnownTagsInOurOwnTextsAreMarkup) {
    Label& label = Make("");
    label.SetText("<color=#ff0000>red</color> <3 <b>");
    // The colour tags vanish, while the heart and the unknown tag stay as text: 3 + 1 + 2 + 1 + 3
    // = 10. As plain text the two tags count as well, with 15 and 8 characters, which makes 33.
    EXPECT_EQ(label.CharacterCount(), 10);
    label.SetPlainText("<color=#ff0000>red</color> <3 <b>");
    EXPECT_EQ(label.CharacterCount(), 33);
    // The string is the same as before but is read differently, so a label that compared only the
    // strings would wrongly stay at 33.
    label.SetText("<color=#ff0000>red</color> <3 <b>");
    EXPECT_EQ(label.CharacterCount(), 10);
}

TEST_F(LabelTest, TermsFollowTheLanguage) {
    std::string language = "en";
    // Takes `language` by reference, so that the change below reaches it. A term it doesn't know
    // comes back as it is and is shown like that.
    Label::SetTranslator([&](const std::string& term) { return term == "play" ? language + ":Play" : term; });
    Label &known = Make("term=\"play\""), &unknown = Make("term=\"nothing\""), &replaced = Make("term=\"play\"");
    // A text set by hand replaces the term, so the label no longer follows the language.
    replaced.SetText("Go");
    Node& copy = known.Owner().Copy();
    EXPECT_EQ(known.Text(), "en:Play");
    EXPECT_EQ(copy.Get<Label>()->Text(), "en:Play");
    EXPECT_EQ(unknown.Text(), "nothing");

    language = "fr";
    Label::LanguageChanged();
    // A label on show keeps its text. It is translated again when it is next activated.
    EXPECT_EQ(known.Text(), "en:Play");
    for (Label* label : {&known, &replaced}) {
        label->Owner().SetActive(false);
        label->Owner().SetActive(true);
    }
    EXPECT_EQ(known.Text(), "fr:Play");
    EXPECT_EQ(replaced.Text(), "Go");
}

TEST_F(LabelTest, LinksAreHitWhereTheyAreShown) {
    Label& label = Make("size=\"400 40\" align=\"center\" fontsize=\"20\"");
    label.SetText("Read <a href=\"https://a.example\">this</a> or <a href=b>that</a>");
    std::vector<std::string> hit;
    // Walks along the line in steps of 1 and notes a link when it differs from the last one. The
    // result is the order of links and gaps, whatever their exact widths.
    for (float x = -200; x < 200; ++x) {
        std::string link = label.LinkAt({x, 0});
        if (hit.empty() || hit.back() != link) hit.push_back(link);
    }
    EXPECT_EQ(hit, (std::vector<std::string>{"", "https://a.example", "", "b", ""}));
    // Still inside the label, which reaches 20 up and down, but off its line of text.
    EXPECT_EQ(label.LinkAt({0, 15}), "");
}

TEST_F(LabelTest, ATextThatDoesNotFitGetsSmaller) {
    for (int wrap : {0, 1}) {
        Label& label = Make(fmt::format(R"(size="120 60" fontsize="40" minsize="8" text="Rather a lot of words" wrap="{}")", wrap));
        Rect bounds = label.Bounds();
        label.SetText("Hi");
        EXPECT_LT(bounds.Size().x, 140) << wrap;
        // The bounds on the right belong to "Hi" at the full size, so the long text may be about
        // as high as a single large line.
        EXPECT_LT(bounds.Size().y, label.Bounds().Size().y + 20) << wrap;
    }
}

TEST_F(LabelTest, AWordGetsSmallerBeforeItIsCut) {
    auto shown = [this](int least) {
        Label& label = Make(fmt::format(R"(size="200 60" fontsize="20" minsize="{}" wrap="1" text="Donaudampfschifffahrt")", least));
        // The size is chosen during layout, which this sets off, so it has to come before the size
        // is read.
        label.Bounds();
        return label.ShownFontSize();
    };
    // With 10 allowed, the word shrinks until it fits into 200. With 19 it would still be too
    // wide, so shrinking is pointless: it keeps its 20 and is cut.
    EXPECT_LT(shown(10), 19);
    EXPECT_GT(shown(19), 19.5f);   // too long even at the least size
}

// The outermost rows and columns of a picture that a text covers.
struct Ink {
    // A picture without ink keeps these values, with `left` beyond `right`.
    int left = INT_MAX, right = -1, top = INT_MAX, bottom = -1;
    explicit Ink(const Pixels& pixels) {
        for (int y = 0; y < pixels.height; ++y)
            for (int x = 0; x < pixels.width; ++x) {
                // Pixels that are less than half covered are soft edges and don't count.
                if (pixels.At(x, y)[3] < 128) continue;
                left = std::min(left, x);
                right = std::max(right, x);
                top = std::min(top, y);
                bottom = std::max(bottom, y);
            }
    }
};

TEST_F(LabelTest, CapitalsAreCentredAtEverySize) {
    for (float size : {14.0f, 20.0f, 36.0f, 90.0f}) {
        Label& label = Make(fmt::format("size=\"200 100\" align=\"center\" fontsize=\"{}\" text=\"H\"", size));
        for (int scale : {1, 2}) {
            Ink ink(Screen::Instance().Picture(label.Owner(), 200 * scale, 100 * scale));
            // Compares the empty rows above with those below. At size 20 and scale 1, an H of 14
            // rows from 43 to 56 leaves 43 above and 100 - 1 - 56 = 43 below.
            EXPECT_NEAR(ink.top, 100 * scale - 1 - ink.bottom, 2) << size;
            EXPECT_NEAR(ink.left, 200 * scale - 1 - ink.right, 2) << size;
            // A capital of this font is about 0.7 of the font size high, so 14 rows at size 20 and
            // twice as many at scale 2.
            EXPECT_NEAR(ink.bottom + 1 - ink.top, size * 0.7f * static_cast<float>(scale), 1.5f) << size;
        }
    }
}

// As on a card that turns over.
TEST_F(LabelTest, SqueezedLettersAreNarrow) {
    Node& table = FromXml(R"(<node size="200 100"><label size="200 100" align="center" fontSize="60" text="H"/></node>)");
    table.Child(0)->SetScale({0.2f, 1});
    // The picture is taken of the parent, so that the scale of the label itself shows in it. The
    // height stays near 60 * 0.7 = 42 while the width shrinks to a fifth.
    Ink ink(Screen::Instance().Picture(table, 200, 100));
    EXPECT_LT(ink.right - ink.left, 12);
    EXPECT_GT(ink.bottom - ink.top, 38);
}

TEST_F(LabelTest, DigitsDoNotTouch) {
    Pixels picture = Screen::Instance().Picture(Make(R"(size="200 40" text="40044")").Owner(), 200, 40);
    int digits = 0;
    bool before = false;
    for (int x = 0; x < picture.width; ++x) {
        bool covered = false;
        for (int y = 0; y < picture.height; ++y) covered |= picture.At(x, y)[3] > 64;
        // A digit begins where a covered column follows an empty one. Two digits that touch would
        // count as one.
        if (covered && !before) ++digits;
        before = covered;
    }
    EXPECT_EQ(digits, 5);
}

TEST_F(LabelTest, LettersJoinAsInTheirScript) {
    // Shaped together, the pair becomes one narrower form. Without joining, its width would be the
    // sum of both.
    EXPECT_LT(WidthOf("لا"), 0.8f * (WidthOf("ل") + WidthOf("ا")));
    EXPECT_LT(WidthOf("क्ष"), 0.8f * (WidthOf("क") + WidthOf("ष")));
}

// The letters of such a word are joined, so it is drawn as one picture.
TEST_F(LabelTest, AnArabicWordBeginsAtTheRight) {
    Label& label = Make(R"(size="200 100" align="center" fontSize="60" text="لس")");   // the first letter is the tall one
    Pixels picture = Screen::Instance().Picture(label.Owner(), 200, 100);
    // Looks along the topmost row of ink, which belongs to the tall first letter, for its left
    // end. It has to lie right of the middle, at 100.
    int x = 0;
    while (picture.At(x, Ink(picture).top)[3] < 128) ++x;
    EXPECT_GT(x, 100);
}

// All sizes share one picture of letters.
TEST_F(LabelTest, LettersStayWhenOthersAreDrawnLarger) {
    Label& label = Make(R"(size="100 40" fontSize="20" text="Orlenta")");
    Pixels before = Screen::Instance().Picture(label.Owner(), 100, 40);
    Screen::Instance().Picture(Make(R"(size="300 90" fontSize="60" text="Orlenta")").Owner(), 300, 90);
    // Must match byte for byte: a larger drawing in between may not move or redraw the small
    // letters.
    EXPECT_TRUE(Screen::Instance().Picture(label.Owner(), 100, 40).rgba == before.rgba);
}

TEST_F(LabelTest, WhiteLettersLeaveNoTraceOnWhite) {
    FromXml(R"(<canvas name="Root"><image anchor="fill" color="#ffffff"/>
                 <label size="300 60" turn="7" scale="1.3" text="Wage 8" fontSize="48" color="#ffffff" outline="3" outlineColor="#ffffff"/></canvas>)");
    Pixels picture = Screen::Instance().Picture();
    // Covers all four bytes of each pixel, so a dark fringe and a hole in the alpha would both be
    // found. Turning and scaling bring in many partly covered pixels, where such traces would
    // show.
    EXPECT_GE(*std::min_element(picture.rgba.begin(), picture.rgba.end()), 250);
}

// A large outline is drawn from more copies of the letters than a small one. Without this, words would get darker while a window pops in.
TEST_F(LabelTest, APaleOutlineIsEquallyDarkAtEverySize) {
    Label& label = Make(R"(size="40 40" align="center" fontSize="30" text="I" color="#ffffff" outline="2.5" outlineColor="#00000028")");
    auto darkness = [&label](int pixels) {
        int sum = 0;
        Pixels picture = Screen::Instance().Picture(label.Owner(), pixels, pixels);
        // An opaque white pixel adds 0 and a black one its alpha, so the sum measures the outline
        // and not the letter.
        for (size_t i = 0; i < picture.rgba.size(); i += 4) sum += picture.rgba[i + 3] - picture.rgba[i];
        // Divided by the area, so that pictures of different sizes can be compared.
        return static_cast<float>(sum) / static_cast<float>(pixels * pixels);
    };
    float small = darkness(40);
    // Makes sure that there is an outline at all, as two pictures without one would also be
    // equally dark.
    EXPECT_GT(small, 1);
    EXPECT_NEAR(darkness(42), small, small * 0.1f);
}

TEST_F(LabelTest, OnlyLettersInTheLabelsColourHaveAnOutline) {
    auto left = [this](const char* text) {
        Label& label = Make(R"(size="80 40" align="center" fontSize="30" outline="6" outlineColor="#ffffff")");
        label.SetText(text);
        return Ink(Screen::Instance().Picture(label.Owner(), 80, 40)).left;
    };
    // The red H has no outline, so its ink begins further right by the outline's width of 6.
    EXPECT_NEAR(left("<color=#b3261e>H</color>") - left("H"), 6, 1);
}

TEST_F(LabelTest, TextsAppearLetterByLetter) {
    // The escaped brackets become real ones when the XML is read, so the label gets colour tags
    // around the first two letters.
    Label& label = Make("size=\"200 40\" text=\"&lt;color=#ff0000&gt;HH&lt;/color&gt;HH\"");
    int before = 0;
    for (int count : {1, 2, 4}) {
        label.SetVisibleCharacters(count);
        int right = Ink(Screen::Instance().Picture(label.Owner(), 200, 40)).right;
        // Had the tags counted as characters, the steps from 1 to 2 and from 2 to 4 would not each
        // show more letters.
        EXPECT_GT(right, before + 10);
        before = right;
    }
    // A count of -1 shows the whole text, which ends where its four letters did.
    label.SetVisibleCharacters(-1);
    EXPECT_EQ(Ink(Screen::Instance().Picture(label.Owner(), 200, 40)).right, before);
}

TEST_F(LabelTest, NoLetterOfEastAsiaIsMissing) {
    // A machine may lack a font for some of these letters and say so, which alone is no failure.
    AllowLog(testing::HasSubstr("This machine has no font"));
    auto picture = [this](const std::string& letter) {
        return Screen::Instance().Picture(Make(R"(size="40 40" text=")" + letter + "\"").Owner(), 40, 40).rgba;
    };
    // This character is from Unicode's private range, where no letter is defined, so its picture
    // is what a missing letter looks like.
    auto missing = picture("\uE123");
    for (const char* letter : {"さ", "〜", "ﾊ", "々", "뷁", "龙", "龍", "嘅", "㗎"}) EXPECT_TRUE(picture(letter) != missing) << letter;
}

}  // namespace
