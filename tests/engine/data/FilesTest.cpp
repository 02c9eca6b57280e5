/*
 * Checks the file functions on a temporary folder: contents, permissions, listing, locking, the
 * choice of the data folder and the filter for relative paths. A watcher hears of a change before
 * it happens. By returning an error number it makes the change fail, which imitates a full disk;
 * zero lets it go on.
 */
#include "engine/data/Files.h"

#include "tests/Fixture.h"

#include <sys/stat.h>

#include <cerrno>

namespace {

class FilesTest : public Fixture {
protected:
    std::string path = folder + "/file";
};

TEST_F(FilesTest, WritesReadsAndLists) {
    EXPECT_FALSE(Files::Read(path));
    std::string bytes("a\0b", 3);
    EXPECT_TRUE(Files::Replace(path, "longer than what follows", {.secret = true}));
    // Shorter than the text before it, so leftovers of the old content would show in the size
    // below.
    EXPECT_TRUE(Files::Replace(path, bytes, {.secret = true, .sync = true}));
    EXPECT_TRUE(Files::Append(path, "c"));
    EXPECT_EQ(Files::Read(path), bytes + "c");
    EXPECT_EQ(Files::Size(path), 4);
    struct stat facts;
    ASSERT_EQ(stat(path.c_str(), &facts), 0);
    EXPECT_EQ(facts.st_mode & 0777, 0600u);

    EXPECT_TRUE(Files::MakeFolders(folder + "/b/a"));
    EXPECT_TRUE(Files::Append(folder + "/b/a/new", "x"));
    std::vector<std::string> names;
    for (const FileEntry& each : Files::List(folder)) names.push_back(each.name + (each.folder ? "/" : ""));
    for (const FileEntry& each : Files::ListTree(folder)) names.push_back(each.name);
    // List gives the direct entries sorted by name, folders included; ListTree gives files with
    // their path below the folder, without entries for the folders themselves.
    EXPECT_EQ(names, (std::vector<std::string>{"b/", "file", "b/a/new", "file"}));
    EXPECT_EQ(Files::List(folder)[1].time, int64_t(facts.st_mtim.tv_sec) * 1000 + facts.st_mtim.tv_nsec / 1'000'000);

    EXPECT_TRUE(Files::Rename(folder + "/b/a/new", path));
    EXPECT_EQ(Files::Read(path), "x");
    EXPECT_TRUE(Files::Delete(folder + "/b"));
    EXPECT_TRUE(Files::Delete(folder + "/b"));
    EXPECT_FALSE(Files::Exists(folder + "/b"));
}

TEST_F(FilesTest, AFolderCanBeLockedOnlyOnce) {
    EXPECT_TRUE(Files::LockFolder(folder));
    EXPECT_FALSE(Files::LockFolder(folder));
}

TEST_F(FilesTest, AFullDiskKeepsTheOldContent) {
    Files::Replace(path, "old");
    // An exceeded quota counts as a full disk, missing permission doesn't.
    for (auto [change, error, full] : {std::tuple("write", ENOSPC, true), {"rename", EDQUOT, true}, {"write", EACCES, false}}) {
        Files::SetWatcher([=](std::string_view what, const std::string&) { return what == change ? error : 0; });
        ExpectLog(testing::HasSubstr(change));
        FileResult result = Files::Replace(path, "new");
        EXPECT_FALSE(result);
        EXPECT_EQ(result.DiskFull(), full);
        EXPECT_EQ(Files::Read(path), "old");
        // A failed replacement must leave no second file behind, even when it fails at the rename.
        EXPECT_EQ(Files::List(folder).size(), 1u);
    }
}

TEST_F(FilesTest, AFullDiskIsLoggedOnceEachTime) {
    const std::string made = folder + "/a";
    // Three failed tries give one line; the success in between makes the next full disk worth a
    // line again.
    for (int time = 0; time < 2; ++time) {
        Files::SetWatcher([](std::string_view, const std::string&) { return ENOSPC; });
        ExpectLog(testing::HasSubstr("make"));
        for (int tries = 0; tries < 3; ++tries) EXPECT_FALSE(Files::MakeFolders(made));
        Files::SetWatcher({});
        EXPECT_TRUE(Files::MakeFolders(made));
        Files::Delete(made);
    }
}

TEST_F(FilesTest, TheDataFolderIsPrivateAndCanBeMoved) {
    std::vector<std::pair<std::string, std::string>> before;
    auto set = [&](const std::string& name, const std::string& value) {
        const char* old = getenv(name.c_str());
        before.emplace_back(name, old ? old : "");
        setenv(name.c_str(), value.c_str(), 1);
    };
    auto places = [this](std::string data) {
        // The old engine has to end first: assigning alone would create the new one while the old
        // still runs.
        engine.reset();
        engine = std::make_unique<Engine>(EngineOptions{.window = false, .sound = false, .data = std::move(data)});
        return std::pair(Files::DataFolder(), Files::CacheFolder());
    };
    set("HOME", folder);
    set("ORLENTA_DATA", "");
    set("XDG_DATA_HOME", "");
    set("XDG_CACHE_HOME", folder + "/elsewhere");
    EXPECT_EQ(places(""), std::pair(folder + "/.local/share/orlenta", folder + "/elsewhere/orlenta"));
    for (std::string each : {Files::DataFolder(), Files::CacheFolder()}) {
        struct stat facts;
        ASSERT_EQ(stat(each.c_str(), &facts), 0);
        EXPECT_EQ(facts.st_mode & 0777, 0700u);
    }
    set("ORLENTA_DATA", folder + "/variable");
    // The variable names the folder itself, without "orlenta" below it, and takes the cache along
    // although XDG_CACHE_HOME is still set.
    EXPECT_EQ(places(""), std::pair(folder + "/variable", folder + "/variable/cache"));
    EXPECT_EQ(places(folder + "/option").first, folder + "/option");
    // Newest first, because ORLENTA_DATA was set twice: its later entry holds the test's own empty
    // value, and undoing that last would lose the original.
    for (auto each = before.rbegin(); each != before.rend(); ++each) {
        if (each->second.empty()) unsetenv(each->first.c_str());
        else setenv(each->first.c_str(), each->second.c_str(), 1);
    }
}

TEST(SafePathTest, StaysInsideItsFolder) {
    for (std::string good : {"a", "ui/common.ab", "a..b/.hidden", "ui/größe"}) EXPECT_TRUE(IsSafeRelativePath(good)) << good;
    for (std::string bad : {"", "/a", "a/", "a//b", ".", "..", "../a", "a/../b", "a/./b", "a/..", "a\\..\\b", "\\a", "a\nb", "a\x7f"})
        EXPECT_FALSE(IsSafeRelativePath(bad)) << bad;
    EXPECT_FALSE(IsSafeRelativePath(std::string_view("a\0b", 3)));
}

}  // namespace
