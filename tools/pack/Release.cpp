/*
 * Assigns packed bundles to the groups that packet.json describes and writes two JSON texts
 * listing them. The constructor reads the version and the groups, and Sort() then gives each
 * bundle to the first group with a fitting pattern. Sort() also settles what is installed from the
 * start and completes the version, so it has to run before VersionText() and SettingsText(). It
 * must run only once, because it appends to the version and to the keys of the groups. Problems
 * are collected as faults and do not stop the work, except after reading the file.
 */
#include "tools/pack/Release.h"

#include "engine/data/Digests.h"

#include <charconv>
#include <set>

// `number` gets the number that matched a #.
static bool Fits(std::string_view pattern, std::string_view text, int& number) {
    if (pattern.empty()) return text.empty();
    std::string_view rest = pattern.substr(1);
    // A * stands for any text, even none. Each length is tried, the shortest first, until the rest
    // fits too.
    if (pattern[0] == '*') {
        for (size_t i = 0; i <= text.size(); ++i)
            if (Fits(rest, text.substr(i), number)) return true;
        return false;
    }
    if (pattern[0] == '#') {
        // A # takes as many digits as there are and never gives one back: "food_#" fits "food_12"
        // with 12, but "food_#2" does not.
        const char* end = std::from_chars(text.data(), text.data() + text.size(), number).ptr;
        return end != text.data() && Fits(rest, text.substr(static_cast<size_t>(end - text.data())), number);
    }
    return text.starts_with(pattern[0]) && Fits(rest, text.substr(1), number);
}

static std::string Numbered(std::string_view pattern, int number) {
    size_t at = pattern.find('#');
    // Only the first # is replaced, and a * would stay in the name as it is. Patterns in "each"
    // therefore need plain text around their number.
    return fmt::format("{}{}{}", pattern.substr(0, at), number, pattern.substr(std::min(at, pattern.size() - 1) + 1));
}

static std::vector<std::string> Texts(Json list) {
    std::vector<std::string> texts;
    for (Json text : list) texts.emplace_back(text.Text());
    return texts;
}

Release::Release(const std::string& source, Faults& faults) : place{"packet.json"} {
    Members members = Members::Read(source, place.file, faults);
    // Also stops for faults that were there before, and leaves the release without groups.
    if (!faults.None()) return;
    auto value = [&](const std::string& name) {
        const Member* member = members.Find(name);
        return member ? member->value : Json();
    };
    version = value("version").Text();
    versionCode = std::to_string(value("versionCode").Int());
    auto safe = [](char c) { return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || c == '_'; };
    if (version.empty() || !std::ranges::all_of(version, safe)) faults.Add(place, "\"version\" may only contain letters, digits and _");
    if (versionCode == "0") faults.Add(place, "\"versionCode\" must be a number above 0");
    for (Json json : value("groups")) {
        // The values are passed by position, so they must keep the order in which Group takes
        // them.
        Group group{std::string(json["name"].Text()), json["whole"].Bool(), json["seasons"].Bool(), Texts(json["bundles"]), Texts(json["each"])};
        // Without this list every number of the group is installed; with it, just the numbers
        // listed.
        if (Json list = json["installed"]) {
            group.installed.emplace();
            for (Json number : list) group.installed->push_back(static_cast<int>(number.Int()));
        }
        groups.push_back(std::move(group));
    }
}

void Release::Sort(PackedBundles& bundles, Faults& faults) {
    std::set<std::string> sorted;
    // The order in packet.json matters: a bundle that fits two groups goes to the earlier one, so
    // narrow patterns belong before wide ones.
    for (Group& group : groups) {
        std::set<int> numbers;
        for (auto& [key, bundle] : bundles) {
            std::string_view name = std::string_view(key).substr(0, key.size() - 3);   // without ".ab"
            if (sorted.contains(key)) continue;
            int number = 0;
            auto fits = [&](const std::string& pattern) { return Fits(pattern, name, number); };
            // "each" is tried before the other patterns. Only its matches set `installed` by
            // number; the others keep the value they came with.
            if (std::ranges::any_of(group.each, fits)) {
                numbers.insert(number);
                bundle.installed = !group.installed || std::ranges::find(*group.installed, number) != group.installed->end();
            } else if (!std::ranges::any_of(group.patterns, fits)) {
                continue;
            }
            // Bundles of seasons count as sorted but get no key, so neither text lists them.
            if (group.seasons) bundle.installed = false;
            else group.keys.push_back(key);
            sorted.insert(key);
        }
        // One bundle with a number makes all patterns of "each" required for it. With "food_#" and
        // "food_#_art", finding food_3 means that food_3_art must exist too, in whichever group it
        // was sorted.
        for (int number : numbers)
            for (const std::string& pattern : group.each)
                if (std::string missing = Numbered(pattern, number); !bundles.contains(missing + ".ab"))
                    faults.Add(place, fmt::format("{}: Export/{} is missing, and without it number {} never counts as downloaded",
                                                  group.name, missing, number));
    }
    for (const auto& [key, bundle] : bundles)
        if (!sorted.contains(key)) faults.Add(place, fmt::format("Export/{} is in no group", bundle.folder));

    std::string digests;
    // Bundles of seasons are included, so a change in one of them gives a new version as well. The
    // result depends on the order of `bundles`, which must be the same each time.
    for (const auto& [key, bundle] : bundles) digests += key + ":" + bundle.md5 + "\n";
    uniqueId = Md5Of(digests);
    // "1_2" becomes "1_2_" and the first eight characters of the id, so changed contents change
    // the version even if packet.json does not.
    version += "_" + uniqueId.substr(0, 8);
}

std::string Release::VersionText(const PackedBundles& bundles) const {
    JsonWriter writer;
    writer.Object().Key("Version").Value(version).Key("ResGroups").Object();
    for (const Group& group : groups) {
        if (group.seasons) continue;
        writer.Key(group.name).Object().Key("AssetBundles").Object();
        for (const std::string& key : group.keys) {
            // Needs the same bundles that Sort() was given, as its keys are looked up here.
            const PackedBundle& bundle = bundles.at(key);
            writer.Key(key).Object().Key("AssetBundleName").Value(key);
            writer.Key("DependenciesBundleNames").List().End();   // pictures are looked up by name when needed
            writer.Key("HashString").Value(bundle.md5).Key("Md5").Value(bundle.md5).Key("Crc").Value(Crc32Of(bundle.bytes));
            writer.Key("State").Value(0).Key("FromOutside").Value(false).Key("AssetBundleNameOutside").Raw("null").End();
        }
        // The first End() closes "AssetBundles" and the last one the group, so the fields between
        // them belong to the group.
        writer.End().Key("Version").Value(version).Key("UpdateWholeGroup").Value(group.whole).End();
    }
    return writer.End().Key("UniqueID").Value(uniqueId).Key("EngineVersion").Value("1").End().Take();
}

std::string Release::SettingsText(const PackedBundles& bundles) const {
    JsonWriter writer;
    writer.Object().Key("RootVersion").Value(version).Key("VersionCode").Value(versionCode).Key("Groups").List();
    // The index counts skipped groups too and so matches the place in packet.json: if the second
    // of three has seasons, the others get 0 and 2.
    for (size_t i = 0; i < groups.size(); ++i) {
        const Group& group = groups[i];
        if (group.seasons) continue;
        writer.Object()
            .Key("GroupName")
            .Value(group.name)
            .Key("Version")
            .Value(version)
            .Key("GroupIndex")
            .Value(static_cast<int>(i));
        writer.Key("Paths").List();
        for (const std::string& key : group.keys) {
            const PackedBundle& bundle = bundles.at(key);
            writer.Object().Key("Path").Value(bundle.folder).Key("InInitialPacket").Value(bundle.installed).End();
        }
        writer.End().Key("UpdateWholeAB").Value(group.whole).End();
    }
    return writer.End().End().Take();
}
