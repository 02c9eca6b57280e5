/*
 * Checks that preferences survive restarts, full disks and damage. Short values stand in
 * index.json, long texts in files of their own. A change is first made in memory; later frames
 * pass it to the worker, at most twice a second, while Flush and pausing write at once. The tests
 * look at the disk directly or restart the engine, since the running object answers from memory.
 */
#include "engine/data/Preferences.h"

#include "engine/data/Digests.h"
#include "engine/data/Files.h"
#include "engine/data/Worker.h"
#include "tests/Fixture.h"

#include <filesystem>

namespace {

class PreferencesTest : public Fixture {
protected:
    static Preferences& Prefs() { return Preferences::Instance(); }
    std::string index = folder + "/preferences/index.json";
};

std::string Long(char letter) { return std::string(10'000, letter); }

TEST_F(PreferencesTest, ValuesAreKeptForTheNextRun) {
    Prefs().SetText("text", "a \"b\"\n\xff");
    Prefs().SetText("empty", "");
    Prefs().SetText("long", Long('x'));
    Prefs().SetInt("int", -2147483647);
    Prefs().SetFloat("float", 0.1f);
    Prefs().SetInt("gone", 1);
    Prefs().Delete("gone");
    Restart();
    EXPECT_EQ(Prefs().GetText("text"), "a \"b\"\n\xff");
    EXPECT_TRUE(Prefs().Has("empty"));
    EXPECT_EQ(Prefs().GetText("empty", "default"), "");
    EXPECT_EQ(Prefs().GetText("long"), Long('x'));
    EXPECT_EQ(Prefs().GetInt("int"), -2147483647);
    EXPECT_EQ(Prefs().GetFloat("float"), 0.1f);
    EXPECT_FALSE(Prefs().Has("gone"));
    EXPECT_EQ(Prefs().GetInt("gone", 5), 5);
    EXPECT_EQ(Prefs().GetInt("text", 5), 5);
    Prefs().DeleteAll();
    Restart();
    EXPECT_FALSE(Prefs().Has("long"));
    // The file of the long text has to go as well; one entry is left.
    EXPECT_EQ(Files::List(folder + "/preferences").size(), 1u);
}

TEST_F(PreferencesTest, ChangesAreWrittenByLaterFrames) {
    Prefs().SetInt("a", 1);
    EXPECT_FALSE(Files::Exists(index));
    Frames();
    // Frames starts the writing; Finish waits until the worker has done it.
    Worker::Instance().Finish();
    EXPECT_EQ(Files::Read(index), R"({"a":1})");

    Prefs().SetInt("a", 2);
    Frames();
    Worker::Instance().Finish();
    EXPECT_EQ(Files::Read(index), R"({"a":1})") << "it must not be written more than twice a second";
    Play(0.6f);
    Worker::Instance().Finish();
    EXPECT_EQ(Files::Read(index), R"({"a":2})");

    Prefs().SetInt("a", 3);
    engine->Pause(true);
    EXPECT_EQ(Files::Read(index), R"({"a":3})");
}

// Copies the folder before each change: that is what the next run finds if the program ends there.
TEST_F(PreferencesTest, TheDiskAlwaysHoldsOneWholeState) {
    // A long text, a short one in the index and a text to delete: together they show whether files
    // and index change in the right order.
    Prefs().SetText("save", Long('a'));
    Prefs().SetText("version", "a");
    Prefs().SetText("queue", Long('q'));
    ASSERT_TRUE(Prefs().Flush());

    std::string moments = folder + "/moments";
    int count = 0;
    // Uses std::filesystem, since making the folder through Files would call the watcher again,
    // and with it this function.
    auto keep = [&] {
        std::string moment = moments + "/" + std::to_string(count++);
        std::filesystem::create_directories(moment);
        std::filesystem::copy(folder + "/preferences", moment + "/preferences", std::filesystem::copy_options::recursive);
    };
    Files::SetWatcher([&](std::string_view, const std::string&) {
        keep();
        return 0;
    });
    Prefs().SetText("save", Long('b'));
    Prefs().SetText("version", "b");
    Prefs().Delete("queue");
    ASSERT_TRUE(Prefs().Flush());
    Files::SetWatcher(nullptr);
    // The watcher runs before changes, so the state after the last one is copied here.
    keep();

    std::string seen;
    for (int i = 0; i < count; ++i) {
        Restart(moments + "/" + std::to_string(i));
        std::string version = Prefs().GetText("version");
        // The new text must be on disk before the index names it, and the deleted queue must stay
        // until the index no longer names it.
        EXPECT_EQ(Prefs().GetText("save"), Long(version[0])) << "after " << i << " changes";
        EXPECT_EQ(Prefs().Has("queue"), version == "a") << "after " << i << " changes";
        // Adds a version when it differs from the last one seen, so "ab" means one switch from old
        // to new and no way back.
        if (!seen.ends_with(version)) seen += version;
    }
    EXPECT_EQ(seen, "ab");
}

TEST_F(PreferencesTest, AFullDiskOnlyDelaysWriting) {
    Prefs().SetText("save", Long('a'));
    ASSERT_TRUE(Prefs().Flush());
    Files::SetWatcher([](std::string_view change, const std::string&) { return change == "write" ? ENOSPC : 0; });
    ExpectLog(testing::HasSubstr("No space left"));   // once, not at each attempt
    Prefs().SetText("save", Long('b'));
    uint64_t change = Prefs().Changes();
    Frames();
    EXPECT_FALSE(Prefs().Flush());
    EXPECT_FALSE(Prefs().OnDisk(change));
    EXPECT_TRUE(Prefs().DiskFull());
    Files::SetWatcher(nullptr);
    Play(0.6f);
    Worker::Instance().Finish();
    // Reads the files anew, as Prefs() would answer from memory whether or not anything was
    // written.
    EXPECT_EQ(PreferenceFiles(folder + "/preferences").Read().at("save").text->content, Long('b')) << "later frames should write it";
    // The worker reports a finished task in a frame, so OnDisk can learn of it here.
    Frames();
    EXPECT_TRUE(Prefs().OnDisk(change));
    EXPECT_FALSE(Prefs().DiskFull());
}

TEST_F(PreferencesTest, OnlyDamagedValuesAreLost) {
    // The file is named by the MD5 of key, zero byte and text, so old and new text of one key have
    // different files.
    std::string save = folder + "/preferences/" + Md5Of("save" + std::string(1, '\0') + Long('a'));
    struct Case {
        const char* what;
        std::function<void()> harm;
        std::string left;
    };
    // With a spoilt index the long texts are found again by their own files, but version, which
    // stands in the index alone, is lost. A spoilt text costs just itself, a missing one version
    // too.
    for (auto& [what, harm, left] : std::vector<Case>{
             {"index cut", [&] { Files::Replace(index, R"({"save":)"); }, "queue save "},
             {"index gone", [&] { Files::Delete(index); }, "queue save "},
             {"index spoilt", [&] { Files::Replace(index, R"({"queue":{"file":"x"},"version":1})"); }, "queue save "},
             {"index spoilt elsewhere", [&] { Files::Replace(index, R"({"queue":{"fild":"x"},"version":1})"); }, "queue save "},
             {"text spoilt", [&] { Files::Append(save, "a"); }, "queue version "},
             {"text gone", [&] { Files::Delete(save); }, "queue "},
         }) {
        Prefs().SetText("queue", Long('q'));
        Prefs().SetText("save", Long('b'));
        Prefs().Flush();
        Prefs().SetText("save", Long('a'));
        Prefs().SetInt("version", 1);
        ASSERT_TRUE(Prefs().Flush());
        harm();
        ExpectLog(testing::HasSubstr("damaged"));
        Restart();
        std::string found;
        for (const char* key : {"queue", "save", "version"})
            if (Prefs().Has(key)) found += key + std::string(" ");
        EXPECT_EQ(found, left) << what;
        // Either the rescued text or the default, but not the earlier text of 'b'.
        EXPECT_EQ(Prefs().GetText("save", Long('a')), Long('a')) << what;
    }
    // 10,000 letters, the "a" added by the test, and 5 bytes for "save" and its zero byte.
    EXPECT_EQ(Files::Size(save + ".damaged"), 10'006) << "the spoilt text is kept";

    // Damaged texts are kept even if no index names them.
    Files::Replace(save, "cut");
    Files::Replace(index, "cut");
    ExpectLog(testing::HasSubstr("damaged"));
    Restart();
    Prefs().SetInt("version", 2);
    ASSERT_TRUE(Prefs().Flush());
    EXPECT_EQ(Files::Read(save + ".damaged2"), "cut");
    EXPECT_EQ(Files::Read(index + ".damaged"), R"({"save":)") << "the first one must stay";
}

}  // namespace
