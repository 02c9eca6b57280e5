/*
 * Checks how a path and a kind lead to an asset: plain files under resources win over packed
 * bundles under streaming. The fixture makes both folder trees and then restarts the engine on
 * them. The test fills them and compares lookups as short texts.
 */
#include "engine/data/Assets.h"

#include "engine/data/Bundle.h"
#include "engine/data/Files.h"
#include "tests/Fixture.h"

namespace {

class AssetsTest : public Fixture {
protected:
    AssetsTest() {
        for (std::string below : {"/resources/UI/Common", "/streaming/android/ui"}) Files::MakeFolders(folder + below);
        Restart(folder, folder);
    }
    void AddBuiltIn(const std::string& file, std::string_view content) {
        Files::Replace(folder + "/resources/UI/Common/" + file, content);
    }
    // Puts the name and the parts in stored order into one string, so a single comparison covers
    // them all; a failed lookup gives "none".
    static std::string Found(const std::string& path, AssetKind kind) {
        AssetRef asset = Assets::Instance().Find(path, kind);
        if (!asset) return "none";
        std::string text = asset->name;
        for (auto& [part, content] : asset->parts) text += " " + part + ":" + content;
        return text;
    }
};

TEST_F(AssetsTest, BuiltInAssetsComeBeforeBundles) {
    AddBuiltIn("Notice.xml", "built in");
    AddBuiltIn("Notice.txt", "words");
    AddBuiltIn("Pictures.spriteatlas", "{}");
    AddBuiltIn("Pictures.0.png", "first");
    AddBuiltIn("Pictures.1.png", "second");
    auto packed = [](std::string name) {
        return std::make_shared<Asset>(Asset{std::move(name), AssetKind::Template, {{"xml", "packed"}}});
    };
    Files::Replace(folder + "/streaming/android/ui/common.ab", Bundle::Pack("ui_common.ab", {packed("Notice"), packed("TopUI")}));

    // Letter case in the path is ignored, while the result keeps the file's spelling. The kind
    // chooses the file ending, so Notice can be two assets, and an atlas joins its json with the
    // numbered pictures. The packed Notice stays hidden behind the built-in one.
    for (auto [path, kind, found] : std::vector<std::tuple<std::string, AssetKind, std::string>>{
             {"UI/Common/Notice", AssetKind::Template, "Notice xml:built in"},
             {"ui/common/NOTICE", AssetKind::Text, "Notice txt:words"},
             {"UI/Common/Pictures", AssetKind::Atlas, "Pictures json:{} 0:first 1:second"},
             {"UI/Common/TopUI", AssetKind::Template, "TopUI xml:packed"},
             {"UI/Common/TopUI", AssetKind::Image, "none"},
             {"UI/Other/TopUI", AssetKind::Template, "none"},
             {"TopUI", AssetKind::Template, "none"},
             {"../streaming/android/UI/Common/TopUI", AssetKind::Template, "none"}})
        EXPECT_EQ(Found(path, kind), found) << path;

    // Each bundle is read once.
    Files::Delete(folder + "/streaming");
    // The files are gone, so this answer must come from memory.
    EXPECT_EQ(Found("UI/Common/TopUI", AssetKind::Template), "TopUI xml:packed");
}

}  // namespace
