// Where the game's things come from while it runs: the bundles in the download folder, and those that came with the game for
// what is not there. Templates, Atlases, Sound and all others who ask Assets get them from here without knowing it; only what
// they cannot do themselves is called by name.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/Bundle.h"

class ResourcesManager : public Manager<ResourcesManager> {
public:
    // Reads a bundle ("ui/map2.ab") and all that it needs beside the frame: a scene made of it afterwards holds nothing up.
    // Answered once; inside the call when it is in memory. False when there is no such bundle.
    void LoadAssetBundleAsync(const std::string& bundle, std::function<void(bool)> done);
    // The same for the bundle of one thing: "UI/Map2/map2".
    void LoadResourceAsync(const std::string& path, AssetKind kind, std::function<void(AssetRef)> done);

    void UnLoadAllCache();                              // between scenes: pictures that nobody shows any more
    void Clear();                                       // all bundles in memory; what was taken from them stays good

    // A bundle leaves the memory so long after its last use.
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
    std::unordered_map<std::string, Signal<bool>> loading;      // who waits for those that are being read
    int renewals = 0;                                           // bundles that a download has replaced
    int bundleCacheDuration = 20;                               // seconds
    bool alwaysCache = false;
};
