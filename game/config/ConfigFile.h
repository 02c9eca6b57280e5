// How every file of tables gets into the game: the packed text, or one from afar that passes the same checks, is read aside as
// a whole. What cannot be used leaves a log line and nothing else.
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
    // "Configs/CommonConfig/game"; `remoteKey` is that of the text from afar which may take its place. On the main thread.
    explicit ConfigFile(const std::string& path, const std::string& remoteKey = {});
    static ConfigFile BuiltIn(const std::string& path);   // one that came with the program, whatever has been downloaded since
    static ConfigFile Sent(const std::string& name, std::string text);   // the server's, which no packed one stands behind

    // New tables, from the first text that is fit; none when there is none. On any thread.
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

    std::string_view PackedText() const { return asset ? asset->First() : std::string_view(); }   // empty when it is missing

private:
    ConfigFile(const std::string& path, AssetRef asset) : path(path), asset(std::move(asset)) {}

    using Fill = std::function<void(TableReader&)>;
    bool ReadRemote(const Fill& fill) const;
    bool ReadPacked(const Fill& fill) const;

    std::string path, remoteKey, remote;
    AssetRef asset;
};
