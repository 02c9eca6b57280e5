// Finds the game's assets while it runs: among those built in, then in the bundles of the download folder, or else in those that came with
// the game. Templates, Atlases, Sound and all others that use Assets get them from here indirectly; the functions below are for what those
// cannot do.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/Bundle.h"

class ResourcesManager : public Manager<ResourcesManager> {
public:
    // Reads a bundle ("ui/map2.ab") and all that it needs in the background, so that making a scene from it does not hold up a frame.
    // Calls back once, within the call if the bundle is in memory; with false if there is no such bundle.
    void LoadAssetBundleAsync(const std::string& bundle, std::function<void(bool)> done);
    // The same for the bundle that contains an asset, given by its path: "UI/Map2/map2".
    void LoadResourceAsync(const std::string& path, AssetKind kind, std::function<void(AssetRef)> done);

    void UnLoadAllCache();                              // called between scenes: frees pictures that are no longer shown
    void Clear();                                       // drops all bundles from memory; assets taken from them stay valid

    // How long a bundle stays in memory after its last use.
    void SetBundleCacheDuration(int seconds) { bundleCacheDuration = seconds; }
    void SetAlwaysCache(bool always) { alwaysCache = always; }

private:
    struct Cached {
        BundleRef bundle;
        double used = 0;                                // real time
    };
    void Created() override;
    void Step() override;

    AssetRef Find(const std::string& path, AssetKind kind);
    BundleRef Load(const std::string& name);
    BundleRef InMemory(const std::string& name);
    std::function<BundleRef()> Reader(const std::string& name) const;
    void Renew(const std::string& name);

    std::unordered_map<std::string, Cached> bundles;            // by name: "ui/map2.ab"
    std::unordered_map<std::string, Signal<bool>> loading;      // callbacks that wait for bundles being read
    int renewals = 0;                                           // how many bundles were replaced by downloads
    int bundleCacheDuration = 20;                               // seconds
    bool alwaysCache = false;
};
