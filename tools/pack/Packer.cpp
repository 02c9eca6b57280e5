#include "tools/pack/Packer.h"

#include "engine/core/Ascii.h"
#include "engine/data/Bundle.h"
#include "engine/data/Digests.h"
#include "engine/data/Files.h"

#include <atomic>
#include <set>
#include <sys/mman.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

void Packer::SetCacheFolder(const std::string& folder) {
    converter.SetCacheFolder(folder);
    hasCache = !folder.empty();
}

// Makes pictures and sounds in several processes, as the drawing libraries are not thread-safe. The results are in the folder where this
// process then looks for them; it finds any faults again itself.
void Packer::FillCache() {
    std::vector<std::string> paths;
    for (std::string folder : {"Export", "resources"})
        for (const FileEntry& file : Files::ListTree(source + "/" + folder)) {
            std::string path = folder + "/" + file.name;
            if (size_t end = path.find(".atlas/"); end != path.npos) path.resize(end + 6);
            if (size_t end = path.find(".pictures/"); end != path.npos) path.resize(end + 9);
            if (size_t end = path.find(".sounds/"); end != path.npos) path.resize(end + 7);
            if (Converter::TakesLong(path) && (paths.empty() || paths.back() != path)) paths.push_back(std::move(path));
        }
    using Next = std::atomic<size_t>;
    void* shared = mmap(nullptr, sizeof(Next), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    if (shared == MAP_FAILED) return;
    Next& next = *new (shared) Next(0);
    for (unsigned worker = 0; worker < std::thread::hardware_concurrency(); ++worker) {
        if (fork() != 0) continue;
        for (size_t each = next++; each < paths.size(); each = next++) converter.Convert(paths[each]);
        _exit(0);
    }
    while (wait(nullptr) > 0) {}
    munmap(shared, sizeof(Next));
}

bool Packer::Pack(const std::string& out) {
    Release release(source, faults);
    if (hasCache) FillCache();
    PackFolder("Export");
    PackBuiltIn("resources");
    release.Sort(bundles, faults);
    if (!faults.None()) return false;

    std::string version = release.VersionText(bundles), server = "server/android/";
    files["resources/versionfile/Version.json"] = version;
    files["resources/Settings/AssetConfigController.json"] = release.SettingsText(bundles);
    files[server + "Version." + release.VersionCode() + ".txt"] = version;
    for (const auto& [key, bundle] : bundles) {
        files[server + release.Version() + "/" + key] = bundle.bytes;
        if (bundle.installed) files["streaming/android/" + key] = bundle.bytes;
    }
    return WriteAll(out);
}

// Converts the assets directly in a folder; `below` gets its subfolders that contain others.
std::vector<AssetRef> Packer::ConvertAll(const std::string& folder, std::vector<std::string>& below) {
    std::vector<AssetRef> assets;
    std::map<std::pair<std::string, AssetKind>, std::string> names;
    for (const FileEntry& entry : Files::List(source + "/" + folder)) {
        std::string path = folder + "/" + entry.name;
        if (entry.name.starts_with('.')) continue;
        if (entry.folder && !Converter::IsAssetFolder(entry.name)) {
            below.push_back(path);
            continue;
        }
        for (AssetRef& asset : converter.Convert(path)) {
            auto [other, added] = names.try_emplace({LowerCase(asset->name), asset->kind}, path);
            if (!added)
                faults.Add({path},
                           fmt::format("{} \"{}\" already exists: {}", AssetKindName(asset->kind), asset->name, other->second));
            assets.push_back(std::move(asset));
        }
    }
    return assets;
}

void Packer::PackFolder(const std::string& folder) {
    std::vector<std::string> below;
    std::vector<AssetRef> assets = ConvertAll(folder, below);
    if (!assets.empty()) {
        PackedBundle bundle{folder.substr(std::min(folder.find('/') + 1, folder.size()))};
        std::string key = LowerCase(bundle.folder) + ".ab", name = key;
        std::ranges::replace(name, '/', '_');
        bundle.bytes = Bundle::Pack(name, std::move(assets));
        bundle.md5 = Md5Of(bundle.bytes);
        if (auto [other, added] = bundles.try_emplace(key, std::move(bundle)); !added)
            faults.Add({folder}, fmt::format("has the same name as Export/{}, apart from upper and lower case", other->second.folder));
    }
    for (const std::string& each : below) PackFolder(each);
}

// Built-in assets are plain files, told apart by their endings.
static std::string FileEnding(AssetKind kind, const std::string& part) {
    if (kind == AssetKind::Skeleton) return "asset";
    if (kind == AssetKind::Atlas) return part == "json" ? "spriteatlas" : part + ".png";
    return part;
}

void Packer::PackBuiltIn(const std::string& folder) {
    std::vector<std::string> below;
    for (const AssetRef& asset : ConvertAll(folder, below))
        for (const auto& [part, content] : asset->parts)
            files[folder + "/" + asset->name + "." + FileEnding(asset->kind, part)] = content;
    for (const std::string& each : below) PackBuiltIn(each);
}

bool Packer::WriteAll(const std::string& out) const {
    for (const auto& [path, content] : files) {
        std::string target = out + "/" + path;
        if (Files::Size(target) == static_cast<int64_t>(content.size()) && Files::Read(target) == content) continue;
        Files::MakeFolders(target.substr(0, target.rfind('/')));
        if (!Files::Replace(target, content)) return false;
    }
    for (std::string folder : {"resources/", "streaming/android/", "server/android/"}) {
        for (const FileEntry& entry : Files::List(out + "/" + folder)) {   // deletes old versions as whole folders
            std::string path = folder + entry.name + (entry.folder ? "/" : "");
            auto first = files.lower_bound(path);
            if (first == files.end() || !first->first.starts_with(path)) Files::Delete(out + "/" + path);
        }
        for (const FileEntry& entry : Files::ListTree(out + "/" + folder))
            if (!files.contains(folder + entry.name)) Files::Delete(out + "/" + folder + entry.name);
    }
    return true;
}
