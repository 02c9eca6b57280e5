// A file of packed assets, as it is installed and downloaded.
//
// "PAK1", flags (bit 0: encrypted), a seal of 16 bytes, then the payload: the length of the index, the index as JSON and the
// contents one after the other. Numbers have 4 bytes, little-endian. The seal is a digest of the payload: a file with a wrong byte
// is rejected.
#pragma once

#include "engine/data/Assets.h"

#include <map>

class Bundle;
using BundleRef = std::shared_ptr<const Bundle>;

// May be opened and read on any thread. Assets stay valid after their bundle is destroyed.
class Bundle {
public:
    // Returns the file's bytes, encrypted if there is a secret. The same assets give the same bytes, whatever their order.
    static std::string Pack(std::string_view name, std::vector<AssetRef> assets, std::string_view secret = {});

    // For encrypted bundles; set once, before the first one is opened.
    static void SetSecret(std::string secret);

    // Null if there is no such file or it isn't a valid bundle; that is logged.
    static BundleRef Open(const std::string& path);
    static BundleRef Read(std::string bytes, std::string_view source);   // `source` names it in the log

    const std::string& Name() const { return name; }                     // "ui_common.ab" for ui/common.ab
    AssetRef Find(const std::string& lowerCaseName, AssetKind kind) const;
    std::vector<AssetRef> All() const;

private:
    std::string name;
    std::map<std::pair<std::string, AssetKind>, AssetRef> assets;
};
