// Base class for a manager whose members are the tables of one file. Everybody can read them, nobody can change them:
//
//     class WorldConfigManager : public ConfigManager<WorldConfigManager, WorldTables> {
//     public:
//         static void InitConfigs() { Load("Configs/WorldConfig/world", "world"); }
//     };
//     for (const WorldConfig& world : WorldConfigManager::Instance().worlds) ...
#pragma once

#include "engine/core/Manager.h"
#include "game/config/ConfigFile.h"

#include <deque>

// Tables that are only replaced as a whole.
template <Tables T>
class CurrentTables : public T {
protected:
    // Takes over all tables of the file in one step, or leaves all as they are and returns false.
    bool ReplaceTables(const ConfigFile& file) {
        std::unique_ptr<T> fresh = file.Read<T>();
        if (!fresh) return false;
        T& tables = *this;
        older.push_back(std::move(tables));
        tables = std::move(*fresh);
        return true;
    }

private:
    std::deque<T> older;   // kept, so that pointers to rows of a list or a map stay valid for the whole run
};

template <class Self, Tables T>
class ConfigManager : public Manager<Self>, public CurrentTables<T> {
public:
    static const Self& Instance() { return Manager<Self>::Instance(); }

protected:
    static bool Load(const std::string& path, const std::string& remoteKey = {}) {
        ConfigManager& self = Manager<Self>::Instance();
        return self.ReplaceTables(ConfigFile(path, remoteKey));
    }
};
