// What packet.json says: the version of the content, and the groups in which its bundles are updated.
//
//   {"version":"v1_0_0", "versionCode":1, "groups":[
//     {"name":"MapRes","whole":false,"bundles":["shared"],"each":["ui/map#","spriteatlas/map#atlas"],"installed":[1]},
//     {"name":"CommonRes","whole":true,"bundles":["*"]}]}
//
// A bundle belongs to the first group that fits it. In "bundles" a * stands for anything. In "each" a # stands for a number,
// and when one of them exists, all must: a world or restaurant only counts as downloaded with all its bundles. "installed"
// lists the numbers that come with the game, the others wait on the server; without it all come. A "whole" group is always
// brought up to date, of the others only what the player uses. What belongs to a season ("seasons":true) only waits on the server:
// it comes with the season, and is in no version file.
//
// The version of a release, "v1_0_0_3fa9c2b1", ends in a digest of its content: whoever downloads while a new one is published is
// never given a mixture of both.
#pragma once

#include "tools/pack/Members.h"

#include <map>

struct PackedBundle {
    std::string folder;      // in its original spelling: "UI/Common"
    std::string bytes, md5;
    bool installed = true;
};

using PackedBundles = std::map<std::string, PackedBundle>;   // by key: "ui/common.ab"

class Release {
public:
    Release(const std::string& source, Faults& faults);

    // Gives each bundle its group, and misses those that must be there.
    void Sort(PackedBundles& bundles, Faults& faults);

    const std::string& Version() const { return version; }      // once they are sorted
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
