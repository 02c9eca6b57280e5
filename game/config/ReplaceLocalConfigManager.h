// The texts that server activities bring along. They replace the game's own texts, even after the activity has ended.
#pragma once

#include "engine/core/Manager.h"

#include <span>
#include <string>
#include <string_view>
#include <unordered_map>

// One text in every language: a row of an activity's table "i18n".
struct AddedI18nConfig {
    std::string Key;
    std::string En, De, Fr, Kr, Jp, Pt, Es, It, Id, Ru, Vi, Tr, Th, Nl, Zh, Zht;
    const std::string& GetI18nString(std::string_view language) const;   // "de"; English for unknown ones
    ColumnList Columns() const;
};

class ReplaceLocalConfigManager : public Manager<ReplaceLocalConfigManager> {
public:
    using Texts = std::unordered_map<std::string, std::string>;   // by key

    // Later texts replace earlier ones with the same key; empty texts are left out.
    void AddedI18nConfigs(std::span<const AddedI18nConfig> rows);
    const std::unordered_map<std::string, Texts>& GetLocaleConfigs() const { return localeConfigs; }   // by language

private:
    std::unordered_map<std::string, Texts> localeConfigs;
};
