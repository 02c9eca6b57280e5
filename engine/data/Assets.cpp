#include "engine/data/Assets.h"

#include "engine/core/Ascii.h"
#include "engine/data/Bundle.h"
#include "engine/data/Files.h"

namespace {

struct Kind {
    std::string_view name;
    std::vector<std::string_view> extensions;
};

const std::vector<Kind>& Kinds() {   // in the order of AssetKind
    static const std::vector<Kind> kinds{
        {"template", {"xml"}},            {"image", {"png", "jpg", "tga"}}, {"text", {"txt", "json", "xml", "bytes"}},
        {"audio", {"mp3", "wav", "ogg"}}, {"atlas", {"spriteatlas"}},       {"material", {"mat"}},
        {"animator", {"controller"}},     {"font", {"asset"}},              {"skeleton", {"asset"}},
    };
    return kinds;
}

}  // namespace

std::string_view AssetKindName(AssetKind kind) { return Kinds()[static_cast<size_t>(kind)].name; }
std::span<const std::string_view> AssetExtensions(AssetKind kind) { return Kinds()[static_cast<size_t>(kind)].extensions; }

std::optional<AssetKind> AssetKindFromName(std::string_view name) {
    auto found = std::ranges::find(Kinds(), name, &Kind::name);
    if (found == Kinds().end()) return {};
    return static_cast<AssetKind>(found - Kinds().begin());
}

std::string_view Asset::Part(std::string_view extension) const {
    for (const auto& [name, content] : parts)
        if (name == extension) return content;
    return {};
}

Assets::Assets() {
    std::string folder = Files::ContentFolder() + "/resources/";
    for (const FileEntry& file : Files::ListTree(folder)) builtIn[LowerCase(file.name)] = folder + file.name;
    source = [this](const std::string& path, AssetKind kind) {
        AssetRef asset = FindBuiltIn(path, kind);
        return asset ? asset : FindInstalled(path, kind);
    };
}

bool Assets::IsDirectlyIn(std::string_view path, std::string_view folder) {
    return path.size() > folder.size() && path.rfind('/') == folder.size() && EqualIgnoringCase(path.substr(0, folder.size()), folder);
}

AssetRef Assets::FindBuiltIn(const std::string& path, AssetKind kind) const {
    for (std::string_view extension : AssetExtensions(kind)) {
        auto file = builtIn.find(LowerCase(path) + "." + std::string(extension));
        if (file == builtIn.end()) continue;
        std::optional<std::string> content = Files::Read(file->second);
        if (!content) return nullptr;
        std::string stem = file->second.substr(0, file->second.size() - extension.size() - 1);
        auto asset = std::make_shared<Asset>(Asset{stem.substr(stem.rfind('/') + 1), kind, {}});
        asset->parts.emplace_back(kind == AssetKind::Atlas ? "json" : extension, std::move(*content));
        if (kind != AssetKind::Atlas) return asset;
        for (int page = 0; auto picture = Files::Read(fmt::format("{}.{}.png", stem, page)); ++page)
            asset->parts.emplace_back(std::to_string(page), std::move(*picture));
        return asset;
    }
    return nullptr;
}

AssetRef Assets::FindInstalled(const std::string& path, AssetKind kind) {
    std::string lower = LowerCase(path);
    size_t slash = lower.rfind('/');
    if (slash == lower.npos || !IsSafeRelativePath(lower)) return nullptr;
    auto [bundle, unknown] = bundles.try_emplace(lower.substr(0, slash));
    if (unknown) {
        std::string file = Files::ContentFolder() + "/streaming/android/" + bundle->first + ".ab";
        if (Files::Exists(file)) bundle->second = Bundle::Open(file);
    }
    return bundle->second ? bundle->second->Find(lower.substr(slash + 1), kind) : nullptr;
}
