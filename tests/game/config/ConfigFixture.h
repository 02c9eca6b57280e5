// Tables as texts: packed ones by path, and remote ones, which may replace them, by key. Only the loading screen's tips are
// installed.
#pragma once

#include "engine/data/Assets.h"
#include "engine/data/Files.h"
#include "game/config/ConfigFile.h"
#include "game/config/LocalizationManager.h"
#include "tests/Fixture.h"
#include "tests/platform/RemoteValues.h"

// Base for tests of texts and restaurant tables. A test fills `packed` and `remote`, then calls
// the manager's own InitConfigs().
class ConfigFixture : public Fixture {
protected:
    // The asset source looks in here at each request, so a text changed later is found by the next
    // load.
    std::map<std::string, std::string> packed;
    // Must stay below `packed`: members are initialized in order of declaration, and Install()
    // already writes to that map.
    RemoteValues::Values& remote = Install();

private:
    RemoteValues::Values& Install() {
        // Read before the source is replaced, since the new one knows just what is in `packed`.
        packed["Configs/CommonConfig/game"] = ConfigFile("Configs/CommonConfig/game").PackedText();   // GameText needs its list of tables
        std::string builtIn = folder + "/resources/Export/Configs/LocaleConfig";
        Files::MakeFolders(builtIn);
        Files::Replace(builtIn + "/locale_loading_en.json",
                       R"([{"Key":"UI_tips_text1","Value":"Wait"},{"Key":"UI_tips_text2","Value":"Wait more"}])");
        for (const std::string& locale : LocalizationManager::Instance().supportedLocale) {
            if (locale == "en") continue;
            packed["Configs/LocaleConfig/locale_" + locale] = R"([{"Key":"UI_no","Value":"Nein"}])";
            Files::Replace(builtIn + "/locale_loading_" + locale + ".json", R"([{"Key":"UI_tips_text1","Value":"Warte"}])");
        }
        Restart(folder, folder);
        Assets::Instance().SetSource([this](const std::string& path, AssetKind kind) {
            auto text = packed.find(path);
            // A path without an entry gives null, as a file that isn't there.
            return text == packed.end() ? nullptr : std::make_shared<Asset>(Asset{path, kind, {{"json", text->second}}});
        });
        return RemoteValues::Use();
    }
};
