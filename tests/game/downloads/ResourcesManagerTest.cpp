/*
 * Puts packed bundles into the download folder and checks when their templates become visible, get
 * replaced, or vanish again. The fixture writes Version.txt before it first asks for
 * ResourcesManager, so both test bundles are listed from the start. Templates are reached through
 * Templates, which makes the bundle load as a side effect, while the background test asks
 * ResourcesManager itself.
 */
#include "game/downloads/ResourcesManager.h"

#include "engine/data/Files.h"
#include "engine/data/Worker.h"
#include "engine/ui/Template.h"
#include "game/core/EventManager.h"
#include "game/downloads/FilePathTools.h"
#include "game/downloads/VersionInfo.h"
#include "game/net/SDKEvents.h"
#include "tests/Fixture.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

class ResourcesManagerTest : public Fixture {
protected:
    // As if this build had run before, with two bundles that depend on each other.
    ResourcesManagerTest() {
        auto version = VersionInfo::Read(Assets::Instance().FindBuiltIn("versionfile/Version", AssetKind::Text)->First()).value();
        auto& bundles = version.ResGroups["MapRes"].AssetBundles;
        // The two bundles form a loop, and ui/gone.ab is neither listed here nor on the disk.
        // Loading must still end, and ui/one.ab must succeed without that dependency.
        bundles["ui/one.ab"] = {.AssetBundleName = "ui/one.ab", .DependenciesBundleNames = {"ui/two.ab", "ui/gone.ab"}};
        bundles["ui/two.ab"] = {.AssetBundleName = "ui/two.ab", .DependenciesBundleNames = {"ui/one.ab"}};
        Put("Version.txt", version.Write());
        ResourcesManager::Instance();
    }
    static void Put(const std::string& name, const std::string& bytes) {
        std::string file = FilePathTools::GetBundleLoadPath(name);
        Files::MakeFolders(file.substr(0, file.rfind('/')));
        Files::Replace(file, bytes);
    }
    // A bundle with one template, whose root has this name.
    static std::string Packed(const std::string& node) {
        auto asset = std::make_shared<Asset>(Asset{"Sign", AssetKind::Template, {{"xml", "<node name=\"" + node + "\"/>"}}});
        return Bundle::Pack("test", {asset});
    }
    static std::string Root() {
        Node* made = Templates::Instance().Make("UI/One/Sign");
        std::string name = made ? made->Name() : "none";
        if (made) made->Destroy();
        return name;
    }
};

TEST_F(ResourcesManagerTest, ADownloadReplacesOldContentInTheSameRun) {
    Put("ui/one.ab", Packed("old"));
    EXPECT_EQ(Root(), "old");
    Put("ui/one.ab", Packed("new"));
    // A changed file alone has no effect. The finish event is what makes the old content be
    // dropped.
    EXPECT_EQ(Root(), "old");
    EventManager::Instance().Raise(DownloadFileEvent{"ui/one.ab", "finish"});
    EXPECT_EQ(Root(), "new");
}

TEST_F(ResourcesManagerTest, ADamagedBundleIsDownloadedAgain) {
    Put("ui/common.ab", "damaged");
    ExpectLog(HasSubstr("is not a bundle"));
    EXPECT_TRUE(Templates::Instance().Has("UI/Common/Notice")) << "the one that came with the game must be used";
    // The damaged file must be deleted, because a file that still exists would not count as
    // missing.
    EXPECT_FALSE(FilePathTools::IsFileExists("ui/common.ab"));
}

TEST_F(ResourcesManagerTest, BundlesLoadInTheBackgroundAndStayCached) {
    Put("ui/one.ab", Packed("one"));
    Put("ui/two.ab", Packed("two"));
    std::vector<std::string> answers;
    auto& resources = ResourcesManager::Instance();
    // The second name differs in case and slash but means the same bundle. Each request gets its
    // own answer, in the order of asking.
    for (const char* name : {"ui/one.ab", "UI\\One.ab", "ui/gone.ab"})
        resources.LoadAssetBundleAsync(name, [&, name](bool success) { answers.push_back(fmt::format("{} {}", name, success)); });
    resources.LoadResourceAsync("UI/Two/Sign", AssetKind::Template, [&](AssetRef asset) { answers.push_back(asset ? asset->name : "none"); });
    EXPECT_TRUE(answers.empty());
    // Finish completes the work in the background, but the callbacks run in the next frame, which
    // is why the list was still empty before.
    Worker::Instance().Finish();
    Frames(1, 0);                                    // one is enough for all; no time passes, so nothing leaves the memory
    EXPECT_THAT(answers, ElementsAre("ui/one.ab true", "UI\\One.ab true", "ui/gone.ab false", "Sign"));

    // Bundles come from memory until they have not been used for a while.
    Files::Delete(FilePathTools::GetBundleLoadPath("ui"));
    Play(15);
    EXPECT_EQ(Root(), "one");
    // Root() has just used the bundle, so its time starts anew. Forgetting the template makes
    // Has() look for the bundle again, and after 21 seconds neither the memory nor the disk has
    // it.
    Templates::Instance().Forget("UI/One/Sign");
    Play(21);
    EXPECT_FALSE(Templates::Instance().Has("UI/One/Sign"));
}

}  // namespace
