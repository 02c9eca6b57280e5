/*
 * Turns a server entry into a bundle path and a digest, and keeps a note beside each bundle whose
 * content is the time until which it is needed. DeleteOld finds bundles through these notes alone.
 */
#include "game/downloads/ActivityFile.h"

#include "engine/data/Files.h"
#include "game/core/TextUtils.h"
#include "game/downloads/FilePathTools.h"

#include <fmt/ranges.h>

ActivityFile::ActivityFile(std::string_view entry) {
    std::string given = FilePathTools::NormalizePath(std::string(entry));
    // Without ".ab", "ui_battlepass_7_<md5>.ab" splits into four parts. The last two are version
    // and digest; the others become "ui/battlepass.ab".
    std::vector<std::string_view> parts = Split(std::string_view(given).substr(0, given.size() - std::min<size_t>(given.size(), 3)), '_');
    if (parts.size() < 3 || !IsSafeRelativePath(given)) return;
    name = fmt::format("{}.ab", fmt::join(parts.begin(), parts.end() - 2, "/"));
    md5 = parts.back();
}

// Both must exist: a damaged file gets deleted, but its note does not.
bool ActivityFile::IsDownloaded() const {
    return FilePathTools::IsFileExists(name) && FilePathTools::IsFileExists(name + "." + md5);
}

void ActivityFile::MarkDownloaded(int64_t until) const {
    std::string file = FilePathTools::GetBundleLoadPath(name), folder = file.substr(0, file.rfind('/')),
                prefix = file.substr(folder.size() + 1) + ".";
    for (const FileEntry& each : Files::List(folder))   // ".temp" stays: a newer version may be on its way
        if (each.name.starts_with(prefix) && each.name != prefix + "temp" && each.name != prefix + md5) Files::Delete(folder + "/" + each.name);
    Files::Replace(file + "." + md5, std::to_string(until));
}

void ActivityFile::DeleteOld(int64_t now) {
    constexpr size_t digest = 32;
    const std::string folder = FilePathTools::persistentDataPath_Platform() + "/";
    for (const FileEntry& note : Files::ListTree(folder)) {
        // Cuts off the dot and the 32 characters of the digest. Shorter names become empty and are
        // skipped.
        std::string bundle = note.name.substr(0, std::max(note.name.size(), digest + 1) - digest - 1);
        if (!bundle.ends_with(".ab") || note.name[bundle.size()] != '.') continue;
        // An unreadable note counts as 0, hence as expired.
        if (ParseNumber<int64_t>(Files::Read(folder + note.name).value_or("")).value_or(0) >= now) continue;
        Files::Delete(folder + note.name);
        Files::Delete(folder + bundle);
    }
}
