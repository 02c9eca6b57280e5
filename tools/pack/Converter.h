// Turns the files of the source into what the game loads. The kind stands after the name:
//
//   Notice.xml                 a template
//   notes.txt, levels.json     a text
//   game.table                 a text: one object with the tables of all its files (Tables.h)
//   locale_en.texts            a text: "key":"text" becomes the rows of Key and Value that the game reads
//   UICommon.atlas             pictures on shared pages, drawn from recipes (Painter.h)
//   doll.pictures              an image for each recipe, which is loaded alone
//   clicks.sounds              a sound for each notation (Synth.h)
//   doll.figure                bones, slots, skins and animations
//   Notice.animator            the states of an animator, or the keys of one clip (ClipSet.h)
//
// From game.table on, a thing is either one file, game.table.json, or a folder game.table whose files are joined: that is for
// what several areas add to. A file {"from":"Export/SpriteAtlas/DressUI/DressUI.atlas"} takes another one's content.
#pragma once

#include "engine/data/Assets.h"
#include "tools/pack/Painter.h"

#include <map>
#include <set>

class Converter {
public:
    // `root` is the folder that all paths begin at.
    Converter(std::string root, Faults& faults) : root(std::move(root)), faults(faults), painter(faults) {}
    void KeepIn(std::string folder) { kept = std::move(folder); }   // see Packer.h

    // Whether a folder of this name is one thing and not a place for several.
    static bool IsOneThing(std::string_view folder);
    // Pictures and sounds, by the path of the thing.
    static bool TakesLong(std::string_view path);
    // Nothing comes of a faulty source.
    std::vector<AssetRef> Convert(const std::string& path);

private:
    using Parts = std::vector<std::pair<std::string, std::string>>;

    std::optional<Parts> ReadTemplate(const std::string& path);
    std::optional<Parts> ReadJson(const std::string& path);
    std::vector<AssetRef> Made(const Members& members, const std::string& name, std::string_view kind);
    std::vector<AssetRef> ConvertJoined(const std::string& path, const std::string& name, std::string_view kind);
    Members ReadJoined(const std::string& path);
    const std::set<std::string>* PicturesOf(const std::string& atlas);

    std::string root, kept;
    Faults& faults;
    Painter painter;
    std::map<std::string, std::set<std::string>> pictures;   // names by atlas, as far as they were asked for
};
