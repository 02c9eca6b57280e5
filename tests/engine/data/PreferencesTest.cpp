#include "engine/data/Preferences.h"

#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "engine/data/Worker.h"
#include "tests/Fixture.h"

#include <filesystem>

namespace {

class PreferencesTest : public Fixture {
protected:
    static Preferences& Kept() { return Preferences::Instance(); }
    std::string index = folder + "/preferences/index.json";
};

std::string Long(char letter) { return std::string(10'000, letter); }

TEST_F(PreferencesTest, ValuesAreKeptForTheNextRun) {
    Kept().SetText("text", "a \"b\"\n\xff");
    Kept().SetText("empty", "");
    Kept().SetText("long", Long('x'));
    Kept().SetInt("int", -2147483647);
    Kept().SetFloat("float", 0.1f);
    Kept().SetInt("gone", 1);
    Kept().Delete("gone");
    Restart();
    EXPECT_EQ(Kept().GetText("text"), "a \"b\"\n\xff");
    EXPECT_TRUE(Kept().Has("empty"));
    EXPECT_EQ(Kept().GetText("empty", "default"), "");
    EXPECT_EQ(Kept().GetText("long"), Long('x'));
    EXPECT_EQ(Kept().GetInt("int"), -2147483647);
    EXPECT_EQ(Kept().GetFloat("float"), 0.1f);
    EXPECT_FALSE(Kept().Has("gone"));
    EXPECT_EQ(Kept().GetInt("gone", 5), 5);
    EXPECT_EQ(Kept().GetInt("text", 5), 5);
    Kept().DeleteAll();
    Restart();
    EXPECT_FALSE(Kept().Has("long"));
    EXPECT_EQ(Files::List(folder + "/preferences").size(), 1u);
}

TEST_F(PreferencesTest, ChangesAreWrittenByLaterFrames) {
    Kept().SetInt("a", 1);
    EXPECT_FALSE(Files::Exists(index));
    Frames();
    Worker::Instance().Finish();
    EXPECT_EQ(Files::Read(index), R"({"a":1})");

    Kept().SetInt("a", 2);
    Frames();
    Worker::Instance().Finish();
    EXPECT_EQ(Files::Read(index), R"({"a":1})") << "written more than twice a second";
    Play(0.6f);
    Worker::Instance().Finish();
    EXPECT_EQ(Files::Read(index), R"({"a":2})");

    Kept().SetInt("a", 3);
    engine->Pause(true);
    EXPECT_EQ(Files::Read(index), R"({"a":3})");
}

// Copies the folder before each change: that is what the next run finds if the program ends there.
TEST_F(PreferencesTest, TheDiskAlwaysHoldsOneWholeState) {
    Kept().SetText("save", Long('a'));
    Kept().SetText("version", "a");
    Kept().SetText("queue", Long('q'));
    ASSERT_TRUE(Kept().Flush());

    std::string moments = folder + "/moments";
    int count = 0;
    auto keep = [&] {
        std::string moment = moments + "/" + std::to_string(count++);
        std::filesystem::create_directories(moment);
        std::filesystem::copy(folder + "/preferences", moment + "/preferences", std::filesystem::copy_options::recursive);
    };
    Files::SetWatcher([&](std::string_view, const std::string&) {
        keep();
        return 0;
    });
    Kept().SetText("save", Long('b'));
    Kept().SetText("version", "b");
    Kept().Delete("queue");
    ASSERT_TRUE(Kept().Flush());
    Files::SetWatcher(nullptr);
    keep();

    std::string seen;
    for (int i = 0; i < count; ++i) {
        Restart(moments + "/" + std::to_string(i));
        std::string version = Kept().GetText("version");
        EXPECT_EQ(Kept().GetText("save"), Long(version[0])) << "after " << i << " changes";
        EXPECT_EQ(Kept().Has("queue"), version == "a") << "after " << i << " changes";
        if (!seen.ends_with(version)) seen += version;
    }
    EXPECT_EQ(seen, "ab");
}

TEST_F(PreferencesTest, AFullDiskOnlyDelaysWriting) {
    Kept().SetText("save", Long('a'));
    ASSERT_TRUE(Kept().Flush());
    Files::SetWatcher([](std::string_view change, const std::string&) { return change == "write" ? ENOSPC : 0; });
    ExpectLog(testing::HasSubstr("No space left"));   // once, not at each attempt
    Kept().SetText("save", Long('b'));
    uint64_t change = Kept().Changes();
    Frames();
    EXPECT_FALSE(Kept().Flush());
    EXPECT_FALSE(Kept().OnDisk(change));
    EXPECT_TRUE(Kept().DiskFull());
    Files::SetWatcher(nullptr);
    Play(0.6f);
    Worker::Instance().Finish();
    EXPECT_EQ(PreferenceFiles(folder + "/preferences").Read().at("save").text->content, Long('b')) << "later frames should write it";
    Frames();
    EXPECT_TRUE(Kept().OnDisk(change));
    EXPECT_FALSE(Kept().DiskFull());
}

TEST_F(PreferencesTest, OnlyDamagedValuesAreLost) {
    std::string save = folder + "/preferences/" + Md5Of("save" + std::string(1, '\0') + Long('a'));
    struct Case {
        const char* what;
        std::function<void()> harm;
        std::string left;
    };
    for (auto& [what, harm, left] : std::vector<Case>{
             {"index cut", [&] { Files::Replace(index, R"({"save":)"); }, "queue save "},
             {"index gone", [&] { Files::Delete(index); }, "queue save "},
             {"index spoilt", [&] { Files::Replace(index, R"({"queue":{"file":"x"},"version":1})"); }, "queue save "},
             {"index spoilt elsewhere", [&] { Files::Replace(index, R"({"queue":{"fild":"x"},"version":1})"); }, "queue save "},
             {"text spoilt", [&] { Files::Append(save, "a"); }, "queue version "},
             {"text gone", [&] { Files::Delete(save); }, "queue "},
         }) {
        Kept().SetText("queue", Long('q'));
        Kept().SetText("save", Long('b'));
        Kept().Flush();
        Kept().SetText("save", Long('a'));
        Kept().SetInt("version", 1);
        ASSERT_TRUE(Kept().Flush());
        harm();
        ExpectLog(testing::HasSubstr("damaged"));
        Restart();
        std::string found;
        for (const char* key : {"queue", "save", "version"})
            if (Kept().Has(key)) found += key + std::string(" ");
        EXPECT_EQ(found, left) << what;
        EXPECT_EQ(Kept().GetText("save", Long('a')), Long('a')) << what;
    }
    EXPECT_EQ(Files::Size(save + ".damaged"), 10'006) << "the spoilt text is kept";

    // Damaged texts are kept even if no index names them.
    Files::Replace(save, "cut");
    Files::Replace(index, "cut");
    ExpectLog(testing::HasSubstr("damaged"));
    Restart();
    Kept().SetInt("version", 2);
    ASSERT_TRUE(Kept().Flush());
    EXPECT_EQ(Files::Read(save + ".damaged2"), "cut");
    EXPECT_EQ(Files::Read(index + ".damaged"), R"({"save":)") << "the first one must stay";
}

}  // namespace
