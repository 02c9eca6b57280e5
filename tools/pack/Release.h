// The settings of packet.json: the version of the content, and the groups in which its bundles are updated.
//
//   {"version":"v1_0_0", "versionCode":1, "groups":[
//     {"name":"MapRes","whole":false,"bundles":["shared"],"each":["ui/map#","spriteatlas/map#atlas"],"installed":[1]},
//     {"name":"CommonRes","whole":true,"bundles":["*"]}]}
//
// A bundle belongs to the first group that matches it. In "bundles" a * stands for any text. In "each" a # stands for a number, and if one
// of these bundles exists, all must: a world or restaurant only counts as downloaded with all its bundles. "installed" lists the numbers
// that come with the game, the others are downloaded; without it, all are installed. A "whole" group is always updated completely, the
// others only as far as the player uses them. Bundles of seasons ("seasons":true) are only on the server: they are downloaded with their
// season and are in no version file.
//
// A release's version, "v1_0_0_3fa9c2b1", ends with a digest of its content, so that a download never mixes two
// releases, even while a new one is published.
#pragma once

#include "tools/pack/Members.h"

#include <map>

struct PackedBundle {
    std::string folder;      // with its upper-case letters: "UI/Common"
    std::string bytes, md5;
    bool installed = true;
};

using PackedBundles = std::map<std::string, PackedBundle>;   // by key: "ui/common.ab"

class Release {
public:
    Release(const std::string& source, Faults& faults);

    // Assigns each bundle to its group, and reports those that are missing or fit none.
    void Sort(PackedBundles& bundles, Faults& faults);

    const std::string& Version() const { return version; }      // complete after Sort
    const std::string& VersionCode() const { return versionCode; }
    std::string VersionText(const PackedBundles& bundles) const;
    std::string SettingsText(const PackedBundles& bundles) const;

private:
    struct Group {
        std::string name;
        bool whole = false, seasons = false;
        std::vector<std::string> patterns, each;
        std::optional<std::vector<int>> installed;
        std::vector<std::string> keys;   // of its bundles
    };

    Place place;
    std::string version, versionCode, uniqueId;
    std::vector<Group> groups;
};
