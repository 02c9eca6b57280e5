/*
 * Serves assets out of bundles and keeps recently used bundles in memory. Created makes Find the
 * source behind Assets; Find tries what is built in, then Load, which takes a bundle from the
 * cache or reads it at once with a function from Reader. LoadAssetBundleAsync runs such functions
 * on the worker for a bundle and its dependencies, then fills the cache on the main loop and
 * answers the callbacks in loading. A finished download reaches Renew, which drops the cached
 * bundle and raises renewals, so that reads begun earlier are not cached.
 */
#include "game/downloads/ResourcesManager.h"

#include "engine/core/Ascii.h"
#include "engine/core/Clock.h"
#include "engine/data/Files.h"
#include "engine/data/MainLoop.h"
#include "engine/data/Worker.h"
#include "engine/draw/Sprite.h"
#include "game/core/EventManager.h"
#include "game/downloads/AssetConfigController.h"
#include "game/downloads/FilePathTools.h"
#include "game/downloads/VersionManager.h"
#include "game/net/SDKEvents.h"

// "UI/Map2/map2" is "map2" of ui/map2.ab.
static std::pair<std::string, std::string> BundleAndName(const std::string& path) {
    std::string lower = LowerCase(FilePathTools::NormalizePath(path));
    size_t slash = lower.rfind('/');
    // A path without a folder, or an unsafe one, gives two empty strings, which Find takes as no
    // bundle.
    if (slash == lower.npos || !IsSafeRelativePath(lower)) return {};
    return {lower.substr(0, slash) + ".ab", lower.substr(slash + 1)};
}

void ResourcesManager::Created() {
    Bundle::SetSecret(AssetConfigController::Instance().EnhancedEncryptionSecret);
    Assets::Instance().SetSource([this](const std::string& path, AssetKind kind) { return Find(path, kind); });
    Keep(EventManager::Instance().Listen<DownloadFileEvent>([this](const DownloadFileEvent& event) {
        if (event.stage == "finish") Renew(event.name);
    }));
}

void ResourcesManager::Step() {
    if (alwaysCache) return;
    double old = Clock::Instance().RealTime() - bundleCacheDuration;
    // With a duration of 20 and a time of 100, a bundle last used at 75 goes and one used at 85
    // stays.
    std::erase_if(bundles, [old](auto& each) { return each.second.used < old; });
}

AssetRef ResourcesManager::Find(const std::string& path, AssetKind kind) {
    if (AssetRef asset = Assets::Instance().FindBuiltIn(path, kind)) return asset;
    auto [name, asset] = BundleAndName(path);
    BundleRef bundle = name.empty() ? nullptr : Load(name);
    if (!bundle) return nullptr;
    return bundle->Find(asset, kind);
}

BundleRef ResourcesManager::InMemory(const std::string& name) {
    auto found = bundles.find(name);
    if (found == bundles.end()) return nullptr;
    // Each hit renews the time, so a bundle in use does not expire in Step.
    found->second.used = Clock::Instance().RealTime();
    return found->second.bundle;
}

BundleRef ResourcesManager::Load(const std::string& name) {
    if (BundleRef bundle = InMemory(name)) return bundle;
    BundleRef bundle = Reader(name)();
    if (bundle) bundles[name] = {bundle, Clock::Instance().RealTime()};
    return bundle;
}

// The returned function may run on any thread.
std::function<BundleRef()> ResourcesManager::Reader(const std::string& name) const {
    // The paths are settled here and copied into the function, which uses no members and so can
    // run on the worker. An empty path means that the downloads do not match the build and are
    // passed over.
    std::string downloaded = VersionManager::Instance().DownloadsMatchBuild() ? FilePathTools::GetBundleLoadPath(name) : "";
    std::string installed = FilePathTools::streamingAssetsPath_Platform() + "/" + name;
    return [downloaded, installed] {
        BundleRef bundle;
        // If it doesn't fit into the memory, those who wait for it must still be answered.
        Guarded("reading a bundle", [&] {
            std::optional<std::string> bytes = downloaded.empty() || !Files::Exists(downloaded) ? std::nullopt : Files::Read(downloaded);
            if (bytes) bundle = Bundle::Read(std::move(*bytes), downloaded);
            if (bytes && !bundle) Files::Delete(downloaded);   // it is damaged; what is missing is downloaded again
            if (!bundle && Files::Exists(installed)) bundle = Bundle::Open(installed);
        });
        return bundle;
    };
}

void ResourcesManager::Renew(const std::string& name) {
    ++renewals;
    bundles.erase(name);
    if (name.ends_with(".ab")) Assets::Instance().BundleReplaced(name.substr(0, name.size() - 3));
}

// ---- In the background

void ResourcesManager::LoadAssetBundleAsync(const std::string& bundle, std::function<void(bool)> done) {
    std::string name = LowerCase(FilePathTools::NormalizePath(bundle));
    if (!IsSafeRelativePath(name)) return done(false);
    if (InMemory(name)) return done(true);
    // Only the first request for a name starts a reading; later ones add their callback to the
    // same signal.
    Signal<bool>& waiting = loading[name];
    bool first = waiting.Empty();
    waiting.Once(std::move(done)).Forever();
    if (!first) return;

    std::vector<std::string> needed{name};   // circular dependencies do no harm
    std::vector<std::pair<std::string, std::function<BundleRef()>>> readers;
    // Goes by index because needed grows within the loop, which also collects the dependencies of
    // dependencies; an iterator could become invalid.
    for (size_t i = 0; i < needed.size(); ++i) {
        if (!bundles.contains(needed[i])) readers.emplace_back(needed[i], Reader(needed[i]));
        for (const std::string& other : VersionManager::Instance().GetAssetBundleInfo(needed[i]).DependenciesBundleNames)
            if (IsSafeRelativePath(other) && std::ranges::find(needed, other) == needed.end()) needed.push_back(other);
    }
    auto read = std::make_shared<std::vector<std::pair<std::string, BundleRef>>>();
    // The value of renewals is kept from the time of the request. A bundle that Load has cached in
    // the meantime stays, since try_emplace does not overwrite.
    auto answer = [this, name, read, before = renewals] {
        // If a download has replaced a bundle in the meantime, what was read may be outdated.
        for (auto& [each, bundle] : *read)
            if (bundle && before == renewals) bundles.try_emplace(each, Cached{bundle, Clock::Instance().RealTime()});
        // Taken out before the calls, because a callback may ask for the same name again and needs
        // a fresh entry. Load reads the bundle anew if it was not cached above.
        Signal<bool> callbacks = std::move(loading.extract(name).mapped());
        callbacks(Load(name) != nullptr);
    };
    Worker::Instance().Add([readers = std::move(readers), read, answer] {
        for (auto& [name, reader] : readers) read->emplace_back(name, reader());
        MainLoop::Instance().Post(answer);   // the worker would hand back only one bundle a frame
    });
}

void ResourcesManager::LoadResourceAsync(const std::string& path, AssetKind kind, std::function<void(AssetRef)> done) {
    // The flag is ignored: the asset may be built in even if there is no bundle for it.
    LoadAssetBundleAsync(BundleAndName(path).first, [path, kind, done = std::move(done)](bool) { done(Assets::Instance().Find(path, kind)); });
}

// ---- Making room

void ResourcesManager::UnLoadAllCache() { Atlases::Instance().ForgetUnused(); }

// Readings under way are not stopped and can still put their bundles in the cache.
void ResourcesManager::Clear() { bundles.clear(); }
