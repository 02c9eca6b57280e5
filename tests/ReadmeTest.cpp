// Each folder needs a README.md that says what is in it. This test fails if one names a file that has been moved or renamed.
#include "engine/data/Files.h"
#include "game/core/TextUtils.h"
#include "tests/SourceFolder.h"

#include <gtest/gtest.h>

#include <set>

namespace {

using std::filesystem::path;

bool HoldsCode(const path& folder) {
    return std::ranges::any_of(std::filesystem::directory_iterator(folder), [](auto& entry) {
        return entry.path().extension() == ".cpp" || entry.path().extension() == ".h";
    });
}

TEST(ReadmeTest, EachFolderHasOneThatNamesOnlyExistingFiles) {
    const path root = SourceFolder();
    std::vector<path> folders{root, root / "tests"};   // its folders are the same as those of the code
    for (const char* part : {"engine", "platform", "game", "proto", "server", "tools", "bench"}) {
        folders.push_back(root / part);
        for (auto& entry : std::filesystem::recursive_directory_iterator(root / part))
            if (entry.is_directory() && HoldsCode(entry)) folders.push_back(entry);
    }
    const std::set<std::string> kinds = {".h", ".cpp", ".md", ".xml", ".json"};
    for (const path& folder : folders) {
        SCOPED_TRACE(folder);
        std::optional<std::string> text = Files::Read(folder / "README.md");
        ASSERT_TRUE(text);
        const std::vector<std::string_view> pieces = Split(*text, '`');
        for (size_t i = 1; i < pieces.size(); i += 2) {   // the texts in backquotes
            path name = pieces[i];
            if (pieces[i].find_first_of(" *<") != std::string_view::npos || !kinds.contains(name.extension())) continue;
            EXPECT_TRUE(exists(folder / name) || exists(root / name)) << name;
        }
    }
}

}  // namespace
