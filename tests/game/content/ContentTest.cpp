#include "engine/data/Bundle.h"
#include "engine/data/Files.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "tests/SourceFolder.h"
#include "tests/game/level/LevelFixture.h"
#include "tools/pack/Members.h"

#include <filesystem>
#include <fnmatch.h>

namespace {

struct ContentTest : LevelFixture {};

// Finds what a player couldn't see, although the template is well formed.
void ExpectToBeSeen(Node& root) {
    for (Image* image : root.GetAllBelow<Image>(false))
        EXPECT_FALSE(image->Owner().Rect().Empty()) << image->Owner().Path() << " has no size";
    for (Label* label : root.GetAllBelow<Label>()) {
        const std::string& term = label->Term();
        if (term.empty() || term.find(' ') != term.npos) continue;   // a text with blanks is not a key
        std::string text = LocalizationManager::Instance().GetLocalizedString(term);   // a key without a text is returned as it is
        EXPECT_FALSE(text == term || "&key." + text == term) << label->Owner().Path() << ": there is no text " << term;
    }
}

// Misspelt attributes, pictures, components or fields are logged, which fails the test. If PICTURES is set, each template is saved as a
// picture: ui_common_Prompt.png
TEST_F(ContentTest, EveryTemplateCanBeMadeAndSeen) {
    Assets::Instance().SetSource(FindAlsoOnServer);
    std::string folder = fmt::format("{}/server/android/{}/", Files::ContentFolder(), AssetConfigController::Instance().RootVersion);
    Node& screen = FromXml("<canvas name='Screen'><image name='Ground' color='#8fb7c9' anchor='fill'/></canvas>");
    int made = 0;
    for (const FileEntry& file : Files::ListTree(folder)) {
        if (!file.name.starts_with("ui/") || !file.name.ends_with(".ab")) continue;
        std::string bundle = file.name.substr(0, file.name.size() - 3);
        for (const AssetRef& asset : Bundle::Open(folder + file.name)->All()) {
            if (asset->kind != AssetKind::Template) continue;
            Node* root = Templates::Instance().Make(bundle + "/" + asset->name, &screen);
            ASSERT_TRUE(root) << asset->name;
            // Scenes cover the screen; rows and cells, which get their size from a parent, need one here.
            if (root->Get<Canvas>()) root->SetAnchors({0, 0}, {1, 1});
            else if (root->AnchorLow() == root->AnchorHigh()) root->SetWorld({});
            if (root->Size().x <= 0) root->SetWidth(600);
            if (root->Size().y <= 0) root->SetHeight(100);
            Frames(4, 0.25f);                        // until what slides or pops in has arrived
            ExpectToBeSeen(*root);
            std::string name = bundle + "/" + asset->name + ".png";
            std::ranges::replace(name, '/', '_');
            Picture(name);
            root->Destroy();
            ++made;
        }
    }
    EXPECT_GT(made, 0);
}

// "{}" in a name is any word: "sfx_guest_{}_Order".
bool Fits(std::string name, const std::string& real) {
    for (size_t at; (at = name.find("{}")) != name.npos;) name.replace(at, 2, "?*");
    return fnmatch(name.c_str(), real.c_str(), 0) == 0;
}

// A missing sound stays silent, and a sound that nothing names is never heard.
TEST_F(ContentTest, EverySoundExistsAndIsUsed) {
    std::map<std::string, bool> sounds;              // whether something names it
    for (const FileEntry& file : Files::ListTree(Files::ContentFolder())) {
        std::string name = std::filesystem::path(file.name).stem();
        if (name.starts_with("sfx_") || name.starts_with("bgm_")) sounds[name] = false;   // for music this is its bundle
    }

    std::map<std::string, std::string> named;        // names, and where
    for (const char* folder : {"/game/", "/content/", "/server/seasons/"})
        for (const FileEntry& file : Files::ListTree(SourceFolder() + folder)) {
            if (file.folder || file.name.ends_with(".sounds.json")) continue;
            const std::string text = *Files::Read(SourceFolder() + folder + file.name);
            for (const char* kind : {"\"sfx_", "/sfx_", "\"bgm_"})
                for (size_t at = text.find(kind); at != text.npos; at = text.find(kind, at + 1))
                    named[text.substr(at + 1, text.find('"', at + 1) - at - 1)] = folder + file.name;
        }
    for (const auto& [name, file] : named) {
        bool exists = false;
        for (auto& [sound, heard] : sounds)
            if (Fits(name, sound)) exists = heard = true;
            else if (Fits(name + "[2-9]", sound)) heard = true;   // played in turn with it
        EXPECT_TRUE(exists) << file << ": there is no sound " << name;
    }
    for (const auto& [sound, heard] : sounds) EXPECT_TRUE(heard) << "nothing plays " << sound;
}

// The server leaves out a file that it can't read, and of two values with one name it takes the last.
TEST_F(ContentTest, EveryFileOfTheServerCanBeRead) {
    Faults faults;
    for (std::string folder : {"server/seasons/", "server/people/"})
        for (const FileEntry& file : Files::ListTree(SourceFolder() + "/" + folder))
            if (file.name.ends_with(".json")) Members::Read(SourceFolder(), folder + file.name, faults);
    EXPECT_THAT(faults.Lines(), testing::IsEmpty());
}

// Whoever looks for a window by a path that doesn't exist gets null without a word.
TEST_F(ContentTest, EveryPathOfAWindowExists) {
    std::set<std::string> paths, folders, windows;
    for (const FileEntry& file : Files::ListTree(SourceFolder() + "/content/Export/UI")) {
        const auto path = std::filesystem::path(file.name).replace_extension();
        paths.insert(path);
        folders.insert(path.parent_path());
        if (WindowRegistry::Find(path)) windows.insert(path.filename());
    }
    auto isPath = [](const std::string& text) {
        return std::ranges::count(text, '/') == 1 && text.front() != '/' && text.back() != '/' &&
               std::ranges::all_of(text, [](char c) { return std::isalnum(c) || strchr("_{}/", c); });
    };
    for (const FileEntry& file : Files::ListTree(SourceFolder() + "/game")) {
        if (file.name.starts_with("restaurant/oldupgrades/")) continue;                 // no restaurant has its window
        const std::string text = *Files::Read(SourceFolder() + "/game/" + file.name);
        for (size_t at = text.find('"'), end; at != text.npos; at = end) {
            end = text.find('"', at + 1);
            std::string path = text.substr(at + 1, end - at - 1);
            bool season = std::string_view(text).substr(0, at).ends_with("WindowPath(");    // puts the season's folder before it
            if (season) path = "{}/" + path;
            if (path.starts_with("UI/")) path.erase(0, 3);
            if (!isPath(path) || std::string_view(text).substr(0, at).ends_with("Atlases::Instance().Load(")) continue;
            size_t slash = path.find('/');
            if (!season && !folders.contains(path.substr(0, slash)) && !windows.contains(path.substr(slash + 1))) continue;   // the way to a node
            EXPECT_TRUE(std::ranges::any_of(paths, [&](auto& each) { return Fits(path, each); })) << file.name << ": there is no window " << path;
        }
    }
}

}  // namespace
