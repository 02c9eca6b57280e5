/*
 * Splits a server entry into a bundle path, version and hash, and keeps an empty marker file
 * beside the bundle, named after its version. Mark writes that marker, and IsHere wants to find
 * both files.
 */
#include "game/net/ActivityFile.h"

#include "engine/data/Files.h"
#include "game/core/TextUtils.h"
#include "game/net/FilePathTools.h"

ActivityFile::ActivityFile(std::string_view entry) {
    std::string given = FilePathTools::NormalizePath(std::string(entry));
    // The min keeps the length from wrapping round when the entry is shorter than three
    // characters.
    std::vector<std::string_view> parts = Split(std::string_view(given).substr(0, given.size() - std::min<size_t>(given.size(), 3)), '_');
    if (parts.size() < 3 || !IsSafeRelativePath(given)) return;
    name = fmt::format("{}.ab", fmt::join(parts.begin(), parts.end() - 2, "/"));
    version = parts[parts.size() - 2];
    md5 = parts.back();
}

// One that was damaged has been deleted, but not the note.
bool ActivityFile::IsHere() const {
    return FilePathTools::IsFileExists(name) && FilePathTools::IsFileExists(name + "." + version);
}

void ActivityFile::Mark() const {
    std::string file = FilePathTools::GetBundleLoadPath(name), folder = file.substr(0, file.rfind('/')), prefix = file.substr(folder.size() + 1) + ".";
    for (const FileEntry& each : Files::List(folder))   // a newer one may be on its way already
        if (each.name.starts_with(prefix) && each.name != prefix + "temp") Files::Delete(folder + "/" + each.name);
    // Written after the old markers are gone: a break in between leaves none, and IsHere says no.
    Files::Replace(file + "." + version, "");
}
