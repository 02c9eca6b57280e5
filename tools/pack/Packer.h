// Packs the source of the game's content: what is installed with the game, and what a resource server offers.
//
//   source                            out
//   Export/UI/Common/Notice.xml       streaming/android/ui/common.ab          what is installed
//                                     server/android/VERSION/ui/common.ab     everything
//   resources/Settings/Servers.json   resources/Settings/Servers.json         built-in: a file for each part of an asset
//   packet.json (see Release.h)       resources/versionfile/Version.json, server/android/Version.1.txt,
//                                     resources/Settings/AssetConfigController.json
//
// Each folder in Export that directly contains assets becomes one bundle. The game asks for "UI/Common/Notice", in upper or lower case. The
// atlas "UICommon" is Export/SpriteAtlas/UICommon/UICommon.atlas, the atlas "DressUI/Wardrobe" is SpriteAtlas/DressUI/Wardrobe.atlas.
// Converter.h lists the kinds of files, Painter.h and Synth.h what pictures and sounds are made of.
#pragma once

#include "tools/pack/Converter.h"
#include "tools/pack/Release.h"

class Packer {
public:
    Packer(std::string source, Faults& faults) : source(source), faults(faults), converter(std::move(source), faults) {}

    // Keeps pictures and sounds in this folder, as they take long to make: those whose recipes haven't changed are reused next time, and
    // the others are made on all cores.
    void SetCacheFolder(const std::string& folder);

    // Writes nothing if the source has any fault. Leaves unchanged files alone, and deletes those that are no longer made.
    bool Pack(const std::string& out);

private:
    void FillCache();
    void PackFolder(const std::string& folder);
    void PackBuiltIn(const std::string& folder);
    std::vector<AssetRef> ConvertAll(const std::string& folder, std::vector<std::string>& below);
    bool WriteAll(const std::string& out) const;

    std::string source;
    Faults& faults;
    Converter converter;
    bool hasCache = false;
    PackedBundles bundles;
    std::map<std::string, std::string> files;   // everything to write except the bundles, by path
};
