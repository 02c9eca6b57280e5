// Reads a file of tables: the packed text, or a remote one that passes the same checks. The tables are read into a new object, so
// a faulty text changes nothing; it is only logged.
//
//     struct WorldTables {                      // plain members, filled and checked by one function
//         std::vector<WorldConfig> worlds;
//         void Read(TableReader& file) { file.Table("worlds", worlds); }
//     };
#pragma once

#include "engine/data/Assets.h"
#include "game/config/TableReader.h"

template <class T>
concept Tables = requires(T& tables, TableReader& file) { tables.Read(file); };

class ConfigFile {
public:
    // `path` is like "Configs/CommonConfig/game"; `remoteKey` names the remote text that may replace it. Main thread only.
    explicit ConfigFile(const std::string& path, const std::string& remoteKey = {});
    static ConfigFile BuiltIn(const std::string& path);   // the built-in file, even if a newer one has been downloaded
    static ConfigFile FromText(const std::string& name, std::string text);   // sent by the server; no packed text takes its place

    // New tables from the first text that can be used; null if there is none. Any thread.
    template <Tables T>
    std::unique_ptr<T> Read() const {
        std::unique_ptr<T> tables;
        auto fill = [&](TableReader& file) {
            tables = std::make_unique<T>();
            tables->Read(file);
        };
        if (!ReadRemote(fill) && !ReadPacked(fill)) tables.reset();
        return tables;
    }

    std::string_view PackedText() const { return asset ? asset->First() : std::string_view(); }   // empty if the file is missing

private:
    ConfigFile(const std::string& path, AssetRef asset) : path(path), asset(std::move(asset)) {}

    using Fill = std::function<void(TableReader&)>;
    bool ReadRemote(const Fill& fill) const;
    bool ReadPacked(const Fill& fill) const;

    std::string path, remoteKey, remote;
    AssetRef asset;
};
