// Turns source files into what the game loads. A file's ending gives its kind:
//
//   Notice.xml                 a template
//   notes.txt, levels.json     a text
//   game.table                 a text: one object with the tables of all its files (Tables.h)
//   locale_en.texts            a text: "key":"text" becomes the rows with Key and Value that the game reads
//   UICommon.atlas             pictures on shared pages, drawn from recipes (Painter.h)
//   doll.pictures              an image for each recipe, loaded one by one
//   clicks.sounds              a sound for each notation (Synth.h)
//   doll.figure                bones, slots, skins and animations
//   Notice.animator            the states of an animator, or the keys of one clip (ClipSet.h)
//
// The kinds from game.table on are either one file, game.table.json, or a folder game.table whose files are joined, so that several areas
// can add to it. A file {"from":"Export/SpriteAtlas/DressUI/DressUI.atlas"} takes the content of another one.
#pragma once

#include "engine/data/Assets.h"
#include "tools/pack/Painter.h"

#include <map>
#include <set>

class Converter {
public:
    // All paths are relative to `root`.
    Converter(std::string root, Faults& faults) : root(std::move(root)), faults(faults), painter(faults) {}
    void SetCacheFolder(std::string folder) { cacheFolder = std::move(folder); }   // see Packer.h

    // Whether a folder with this name is a single asset, rather than a folder of assets.
    static bool IsAssetFolder(std::string_view folder);
    // Whether it holds pictures or sounds.
    static bool TakesLong(std::string_view path);
    // If the source has a fault, something may be missing from the result.
    std::vector<AssetRef> Convert(const std::string& path);

private:
    using Parts = std::vector<std::pair<std::string, std::string>>;

    std::optional<Parts> ReadTemplate(const std::string& path);
    std::optional<Parts> ReadJson(const std::string& path);
    std::vector<AssetRef> RenderAssets(const Members& members, const std::string& name, std::string_view kind);
    std::vector<AssetRef> ConvertJoined(const std::string& path, const std::string& name, std::string_view kind);
    Members ReadJoined(const std::string& path);
    const std::set<std::string>* PicturesOf(const std::string& atlas);

    std::string root, cacheFolder;
    Faults& faults;
    Painter painter;
    std::map<std::string, std::set<std::string>> pictures;   // names by atlas; only those looked up so far
};
