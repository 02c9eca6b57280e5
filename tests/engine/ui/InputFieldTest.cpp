/*
 * Drives a text field as a player would, by typing, keys, taps and drags, and checks its text, the
 * clipboard and the events it sends. The fixture builds a canvas with a field and a button, and
 * handlers on the field append what they hear to a shared list. A test acts and then compares the
 * text or drains the list. Typing reaches the field only while it has the focus, so tests focus or
 * tap it first.
 */
#include "engine/ui/InputField.h"

#include "engine/core/Device.h"
#include "engine/ui/Controls.h"
#include "tests/Fixture.h"

namespace {

struct InputFieldTest : Fixture {
    std::vector<std::string> heard;
    // Hands out the list and leaves it empty, so that a check sees just what happened since the
    // one before.
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }
    using Lines = std::vector<std::string>;

    // `more` is pasted into the field's tag as further attributes. The button lies 200 away from
    // the field, so a tap on it is a tap elsewhere.
    InputField& Make(const std::string& more = "") {
        FromXml(fmt::format(R"(<canvas name="Root"><input name="Field" size="300 56" {}/>
                                 <button name="Done" size="80 40" at="0 -200"/></canvas>)", more));
        auto& field = *At("Root/Field").Get<InputField>();
        field.Changed.Add([this](const std::string& text) { heard.push_back("changed " + text); }).Forever();
        field.EndEdit.Add([this](const std::string& text) { heard.push_back("end " + text); }).Forever();
        field.Submitted.Add([this] { heard.push_back("submitted"); }).Forever();
        return field;
    }
};

TEST_F(InputFieldTest, PressingAnotherControlEndsTheEditFirst) {
    InputField& field = Make();
    // Reads the text at the moment of the press, when the edit must already be over and reported.
    At("Root/Done").Get<Button>()->Down.Add([&] { heard.push_back("pressed with " + field.Text()); }).Forever();
    Type("lost");
    Tap("Root/Field");
    Type("Mia");
    Press(At("Root/Done"));
    EXPECT_EQ(Heard(), (Lines{"changed Mia", "end Mia", "pressed with Mia"}));
    Release();
    field.SetText("Ben");
    // Setting the same text again is no change, and the typing after it finds no focused field, so
    // a single event is heard.
    field.SetText("Ben");
    Type("lost");
    EXPECT_EQ(Heard(), Lines{"changed Ben"});
}

TEST_F(InputFieldTest, EnterIsReportedAndHidingIsNot) {
    InputField& field = Make();
    // Hides the field in the middle of handling Submit, before "submitted" is due.
    field.EndEdit.Add([this](const std::string&) { At("Root/Field").SetActive(false); }).Forever();
    field.Focus();
    Type("hi");
    Push(Key::Submit);
    Tap("Root/Done");
    EXPECT_EQ(Heard(), (Lines{"changed hi", "end hi", "submitted"})) << "even if a handler of EndEdit hides the field";

    At("Root/Field").SetActive(true);
    field.Focus();
    Tap("Root/Done");
    EXPECT_EQ(Heard(), Lines{"end hi"});

    At("Root/Field").SetActive(true);
    field.Focus();
    // Hiding drops the focus for good: showing the field again doesn't bring it back, and no end
    // is reported.
    At("Root/Field").SetActive(false);
    At("Root/Field").SetActive(true);
    EXPECT_FALSE(field.Focused());
    field.Focus();
    At("Root/Field").Destroy();
    Tap("Root/Done");
    EXPECT_EQ(Heard(), Lines{});
}

TEST_F(InputFieldTest, TheBackKeyFirstEndsTheEdit) {
    Make().Focus();
    // The edit uses up the first Escape, so this hears the second.
    Input::Instance().Back.Add([this] { heard.push_back("back"); }).Forever();
    Type("hi");
    Push(Key::Escape);
    EXPECT_EQ(Heard(), (Lines{"changed hi", "end hi"}));
    Push(Key::Escape);
    EXPECT_EQ(Heard(), Lines{"back"});
}

TEST_F(InputFieldTest, LimitAndFilterApplyToAllInput) {
    InputField& field = Make(R"(limit="6")");
    field.Focus();
    Type("ab🍔c");
    Device::Instance().SetClipboard("1\n🍔2");
    // The text counts 5 of 6 here. Pasted before the c, the 1 fits and the rest is cut off.
    Push(Key::Left);
    Push(Key::Paste);
    EXPECT_EQ(field.Text(), "ab🍔1c");   // a burger counts as two
    // Three letters and a flag of two characters that count two each make 7, so the whole flag
    // goes.
    field.SetText("abc🇩🇪");
    EXPECT_EQ(field.Text(), "abc") << "half a flag would be a letter";
    field.SetText("abcdeก");
    Type("ิ");
    EXPECT_EQ(field.Text(), "abcdeก") << "there is no room for its vowel, but what was typed before stays";
    field.SetFilter([](char32_t character) { return character < 0x10000; });
    field.SetText("");
    // The clipboard still holds the text from above. The filter drops the burger, and the line
    // break becomes a blank.
    Push(Key::Paste);
    EXPECT_EQ(field.Text(), "1 2");
    field.SetText("a👩‍🍳b");
    EXPECT_EQ(field.Text(), "ab") << "what joins two emoji goes with them";
}

TEST_F(InputFieldTest, TheNextTextReplacesWhatIsBeingComposed) {
    InputField& field = Make();
    field.Focus();
    Type("a");
    // Sends text that is still being composed and lets the field take it in before its text is
    // read.
    auto compose = [&](const char* text) {
        Input::Instance().AddText(text, true);
        Frames();
        return field.Text();
    };
    EXPECT_EQ(compose("ni"), "ani");
    EXPECT_EQ(compose("ni h"), "ani h");
    // The finished text takes the place of "ni h", so the empty composition after it has nothing
    // left to remove.
    Type("你好");
    EXPECT_EQ(compose(""), "a你好") << "some input methods end only after the finished text";
    compose("ma");
    EXPECT_EQ(compose(""), "a你好") << "given up";
    Push(Key::SelectAll);
    EXPECT_EQ(compose(""), "a你好") << "what the player has selected stays";
}

TEST_F(InputFieldTest, KeysMoveCutAndCopy) {
    InputField& field = Make();
    field.Focus();
    // The caret starts at the end of `typed`. In a KeyPress the first flag extends the selection
    // and the second moves or deletes by words. In the last case Left puts the caret before the
    // final o, Backspace takes "tw", and Delete from the start takes "one", which leaves " o".
    struct Case {
        const char* typed;
        std::vector<KeyPress> keys;
        const char* expected;
        const char* clipboard;
    };
    using enum Key;
    const Case cases[] = {
        {"abc", {Left, Backspace}, "ac", ""},
        {"abc", {Home, Key::Delete, Right, Key::Delete}, "b", ""},
        {"a👨‍🍳é", {Left, Backspace}, "aé", ""},   // the cook is one emoji of three characters
        {"a👨‍🍳é", {Home, Right, Right, Key::Delete}, "a👨‍🍳", ""},
        {"שלום", {Backspace}, "שלו", ""},
        {"abc", {SelectAll, Cut, Paste, Paste}, "abcabc", "abc"},
        {"abc", {SelectAll, Key::Copy, Left, Paste}, "abcabc", "abc"},
        {"abc", {Left, {Left, true}, {Left, true}, Cut}, "c", "ab"},
        {"abc", {Left, {Home, true}, {Right, true}, Cut}, "ac", "b"},
        {"one  two", {{Left, false, true}, {Left, true, true}, Cut}, "two", "one  "},
        {"one two", {Left, {Backspace, false, true}, Home, {Key::Delete, false, true}}, " o", ""},
    };
    for (const Case& each : cases) {
        // Cases that copy nothing expect an empty clipboard, so the one before must not leave its
        // text there.
        Device::Instance().SetClipboard("");
        field.SetText(each.typed);
        for (KeyPress press : each.keys) Push(press);
        EXPECT_EQ(field.Text(), each.expected);
        EXPECT_EQ(Device::Instance().Clipboard(), each.clipboard) << each.typed;
    }
}

TEST_F(InputFieldTest, FingersPlaceTheCaretAndSelect) {
    InputField& field = Make();
    field.SetText("two👍🏽");
    Tap("Root/Field");       // behind the text
    Type("!");
    EXPECT_EQ(field.Text(), "two👍🏽!");
    // Goes from the field's middle, behind the text, past its left edge, and so selects
    // everything. The next letter replaces it.
    Drag(At("Root/Field"), {-200, 0});
    Type("-");
    EXPECT_EQ(field.Text(), "-");
    field.SetText("a text that is far too wide for the field");
    Play(1);
    Tap("Root/Field");       // the field now shows the text's end
    Tap("Root/Field");
    // Two taps have selected the word under the finger, so the cut takes that word without the
    // blanks around it.
    Push(Key::Cut);
    EXPECT_EQ(Device::Instance().Clipboard(), "for");
    field.SetText("all");
    Play(1);
    Tap("Root/Field");
    Tap("Root/Field");
    Push(Key::Cut);
    EXPECT_EQ(field.Text(), "") << "the text's first letter belongs to its first word";
}

TEST_F(InputFieldTest, ALetterOfTwoCharactersIsMarkedOnce) {
    InputField& field = Make();
    field.SetText("mm\u0323");                   // the second one has a dot below it
    field.Focus();
    Push(Key::SelectAll);
    Pixels picture = Screen::Instance().Picture(field.Owner(), 300, 56);
    auto above = [&](int x) { return std::vector(picture.At(x, 14), picture.At(x, 14) + 4); };
    // Without a mark at all, the comparison below would hold for two empty pixels.
    EXPECT_NE(above(20)[3], 0);
    // A mark drawn once for the letter and again for its dot would make the second place darker
    // than the first.
    EXPECT_EQ(above(20), above(45));
}

TEST_F(InputFieldTest, SeveralLines) {
    InputField& field = Make(R"(several="1" fontSize="20")");
    field.Focus();
    Type("ab");
    // Here Submit starts a new line and keeps the focus. From "ab", an empty line and "cd", two
    // steps up lead to the first line and one down to the empty one.
    Push(Key::Submit);
    Push(Key::Submit);
    Type("cd");
    Push(Key::Up);
    Push(Key::Up);
    Push(Key::Home);
    Type("-");
    Push(Key::Down);
    Type("=");
    EXPECT_EQ(field.Text(), "-ab\n=\ncd");
    EXPECT_TRUE(field.Focused());
    // A copy has the text, but isn't focused.
    auto* copy = At("Root/Field").Copy(&At("Root")).Get<InputField>();
    EXPECT_EQ(copy->Text(), field.Text());
    Type("x");
    EXPECT_EQ(copy->Text(), "-ab\n=\ncd");
}

}  // namespace
