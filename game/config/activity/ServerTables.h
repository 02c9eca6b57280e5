// Tables and texts that the server sends with an activity:
//
//     class WinStreakConfigManager : public Manager<WinStreakConfigManager>, public ServerTables<WinStreakTables> {
//     public:
//         bool InitConfigs(const std::string& configJson) { return ReplaceTables("the winning streak", configJson); }
//     };
#pragma once

#include "game/config/ConfigManager.h"
#include "game/config/ReplaceLocalConfigManager.h"

template <Tables T>
struct WithTexts : T {
    std::vector<AddedI18nConfig> i18n;
    void Read(TableReader& file) {
        T::Read(file);
        file.TableIfAny("i18n", i18n);
    }
};

template <Tables T>
class ServerTables : public CurrentTables<WithTexts<T>> {
protected:
    // If the text can't be used, this logs it, keeps the old tables and returns false.
    bool ReplaceTables(const ConfigFile& file) {
        if (!CurrentTables<WithTexts<T>>::ReplaceTables(file)) return false;
        ReplaceLocalConfigManager::Instance().AddedI18nConfigs(this->i18n);
        return true;
    }
    bool ReplaceTables(const std::string& name, const std::string& configJson) {
        return ReplaceTables(ConfigFile::FromText(name, configJson));
    }
};
