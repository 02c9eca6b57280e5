#include "engine/data/Files.h"
#include "tools/pack/Packer.h"
#include "tools/pack/Sheet.h"
#include "tools/pack/Synth.h"

#include <cstdio>
#include <cstdlib>
#include <ctime>

static constexpr auto usage =
    "pack SOURCE OUT                  packs the content\n"
    "pack SOURCE RECIPES PICTURE.png  shows pictures: pack content Export/SpriteAtlas/UICommon/UICommon.atlas /tmp/sheet.png\n"
    "pack SOURCE SOUNDS FOLDER        writes sounds to listen to: pack content Export/Audios/BGM/bgm_map1/bgm_map1.sounds.json /tmp\n";

static bool ShowPictures(const std::string& source, const std::string& recipes, const std::string& out, Faults& faults) {
    Painter painter(faults);
    Pixels sheet = DrawSheet(painter.DrawAll(Members::Read(source, recipes, faults)));
    return static_cast<bool>(Files::Replace(out, sheet.Png()));
}

static bool WriteSounds(const std::string& source, const std::string& notations, const std::string& folder, Faults& faults) {
    return std::ranges::all_of(PlaySounds(Members::Read(source, notations, faults), faults), [&](const PlayedSound& sound) {
        return static_cast<bool>(Files::Replace(folder + "/" + sound.name + "." + sound.ending, sound.file));
    });
}

// The folder of finished pictures and sounds, shared by all this user's checkouts. Deletes files not used for two weeks.
static std::string CacheFolder() {
    const char *cache = std::getenv("XDG_CACHE_HOME"), *home = std::getenv("HOME");
    bool given = cache && *cache == '/';   // otherwise it is to be ignored
    if (!given && !home) return {};
    std::string folder = (given ? std::string(cache) : std::string(home) + "/.cache") + "/orlenta-made";
    int64_t fortnight = 14LL * 24 * 60 * 60 * 1000, now = std::time(nullptr) * int64_t{1000};
    for (const FileEntry& file : Files::List(folder))
        if (now - file.time > fortnight) Files::Delete(folder + "/" + file.name);
    return folder;
}

static bool PackAll(const std::string& source, const std::string& out, Faults& faults) {
    Packer packer(source, faults);
    packer.SetCacheFolder(CacheFolder());
    return packer.Pack(out);
}

int main(int count, char** arguments) {
    std::string source = count > 1 ? arguments[1] : "";
    Faults faults;
    bool done = false;
    if (count == 3) done = PackAll(source, arguments[2], faults);
    else if (count == 4 && !Files::Exists(source + "/" + arguments[2])) faults.Add({arguments[2]}, "there is no such file");
    else if (count == 4 && std::string_view(arguments[2]).find(".sounds") != std::string_view::npos)
        done = WriteSounds(source, arguments[2], arguments[3], faults);
    else if (count == 4) done = ShowPictures(source, arguments[2], arguments[3], faults);
    else std::fputs(usage, stderr);
    for (const std::string& line : faults.Lines()) std::fprintf(stderr, "%s/%s\n", source.c_str(), line.c_str());
    return done && faults.None() ? 0 : 1;
}
