// Packs the source of the game's content into what is installed and what a resource server offers.
//
//   source                            out
//   Export/UI/Common/Notice.xml       streaming/android/ui/common.ab          what is installed
//                                     server/android/VERSION/ui/common.ab     all there is
//   resources/Settings/Servers.json   resources/Settings/Servers.json         built-in: a file for each part of a thing
//   packet.json (see Release.h)       resources/versionfile/Version.json, server/android/Version.1.txt,
//                                     resources/Settings/AssetConfigController.json
//
// Each folder of Export that holds things is one bundle; the game asks for "UI/Common/Notice", in any case. The atlas
// "UICommon" is Export/SpriteAtlas/UICommon/UICommon.atlas, the atlas "DressUI/Wardrobe" is SpriteAtlas/DressUI/Wardrobe.atlas.
// Converter.h lists the kinds of files, Painter.h and Synth.h what pictures and sounds are made of.
#pragma once

#include "tools/pack/Converter.h"
#include "tools/pack/Release.h"

class Packer {
public:
    Packer(std::string source, Faults& faults) : source(source), faults(faults), converter(std::move(source), faults) {}

    // Pictures and sounds take long to make. Those whose recipes stay the same are taken from this folder the next time, and the
    // others are made on all cores.
    void KeepIn(const std::string& folder);

    // Writes nothing when anything is wrong with the source. Files that stay the same are left alone, what is no longer
    // made goes.
    bool Pack(const std::string& out);

private:
    void MakeAhead();
    void PackFolder(const std::string& folder);
    void PackBuiltIn(const std::string& folder);
    std::vector<AssetRef> ConvertAll(const std::string& folder, std::vector<std::string>& below);
    bool WriteAll(const std::string& out) const;

    std::string source;
    Faults& faults;
    Converter converter;
    bool keeps = false;
    PackedBundles bundles;
    std::map<std::string, std::string> files;   // all that is written but the bundles, by path
};
