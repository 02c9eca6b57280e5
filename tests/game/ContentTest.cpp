#include "engine/data/Bundle.h"
#include "engine/data/Files.h"
#include "engine/ui/Template.h"
#include "tests/Fixture.h"

namespace {

struct ContentTest : Fixture {};

// A misspelt attribute, picture, component or field of any of them is logged, and so fails here.
TEST_F(ContentTest, EveryTemplateCanBeMade) {
    std::string folder = Files::ContentFolder() + "/streaming/android/";
    int made = 0;
    for (const FileEntry& file : Files::ListTree(folder)) {
        if (!file.name.starts_with("ui/") || !file.name.ends_with(".ab")) continue;
        for (const AssetRef& asset : Bundle::Open(folder + file.name)->All()) {
            if (asset->kind != AssetKind::Template) continue;
            Node* root = Templates::Instance().Make(file.name.substr(0, file.name.size() - 3) + "/" + asset->name);
            ASSERT_TRUE(root) << asset->name;
            Frames();
            root->Destroy();
            ++made;
        }
    }
    EXPECT_GT(made, 0);
}

}  // namespace
