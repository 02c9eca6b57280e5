// Finds what the game loads by path and kind, in the built-in resources or in bundles.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/Signal.h"

#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

enum class AssetKind { Template, Image, Text, Audio, Atlas, Material, Animator, Font, Skeleton };
std::string_view AssetKindName(AssetKind kind);                    // "template", "image", ... as written in bundles
std::optional<AssetKind> AssetKindFromName(std::string_view name);
std::span<const std::string_view> AssetExtensions(AssetKind kind);      // of its files, the preferred one first: "png", "jpg", ...

// One asset: its files by extension. An atlas has "json" and its pages "0", "1", ... as PNG.
struct Asset {
    std::string name;                                         // in its original spelling
    AssetKind kind = AssetKind::Text;
    std::vector<std::pair<std::string, std::string>> parts;   // extension, content

    std::string_view Part(std::string_view extension) const;  // empty if there is none
    std::string_view First() const { return parts.empty() ? std::string_view() : parts.front().second; }
};

using AssetRef = std::shared_ptr<const Asset>;
class Bundle;

// The engine itself loads templates, atlases, sounds and figures through this. Paths have no extension; case is ignored.
class Assets : public Service<Assets> {
public:
    using Source = std::function<AssetRef(const std::string& path, AssetKind kind)>;

    Assets();
    // Where assets are looked for. By default: in the built-in resources, then in the installed bundles.
    void SetSource(Source value) { source = std::move(value); }
    // By a path like "UI/Common/Notice"; null if there is none.
    AssetRef Find(const std::string& path, AssetKind kind) { return source ? source(path, kind) : nullptr; }

    // Plain files below "resources" of the installed content. An atlas is "Name.spriteatlas" with "Name.0.png", "Name.1.png", ...
    AssetRef FindBuiltIn(const std::string& path, AssetKind kind) const;
    // Looks in the bundles below "streaming/android": UI/Common/Notice is "notice" in ui/common.ab.
    AssetRef FindInstalled(const std::string& path, AssetKind kind);

    // A folder's bundle was replaced by a newer one ("ui/map2"): what was made from its assets must be made again.
    Signal<const std::string&> BundleReplaced;
    static bool IsDirectlyIn(std::string_view path, std::string_view folder);   // ignoring case

private:
    Source source;
    std::unordered_map<std::string, std::string> builtIn;                      // files by lower-case path
    std::unordered_map<std::string, std::shared_ptr<const Bundle>> bundles;    // by lower-case folder, once needed; null if there is none
};

// Keeps what was made from assets, by their paths, for the run or until their bundle is renewed.
template <class T>
class AssetCache {
public:
    AssetCache()
        : bundleReplaced(Assets::Instance().BundleReplaced.Add([this](const std::string& folder) {
              std::erase_if(made, [&](auto& each) { return Assets::IsDirectlyIn(each.first, folder); });
          })) {}
    AssetCache(const AssetCache&) = delete;

    const T* Find(const std::string& path) const {
        auto found = made.find(path);
        return found == made.end() ? nullptr : &found->second;
    }
    const T& Keep(const std::string& path, T value) { return made[path] = std::move(value); }
    void Forget(const std::string& path) { made.erase(path); }

private:
    std::unordered_map<std::string, T> made;
    Subscription bundleReplaced;
};
