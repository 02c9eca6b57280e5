// The game's texts, by language and key. What an activity brings along goes before them (ReplaceLocalConfigManager).
#pragma once

#include "engine/core/Manager.h"

#include <string>
#include <unordered_map>

class LocaleConfigManager : public Manager<LocaleConfigManager> {
public:
    void LoadBakLocale();   // the few that came with the program, for as long as the others are not there
    void InitConfigs();     // all of them; a language that cannot be read stays as it was

    bool HasTexts() const { return !localeConfigs.empty() || !bakLocaleConfigs.empty(); }
    // The text of a key, with those that it refers to as %{other_key} in it. A key that is nowhere is its own text.
    std::string GetLocalString(const std::string& key, const std::string& locale) const;

private:
    using Texts = std::unordered_map<std::string, std::string>;   // by key
    using Locales = std::unordered_map<std::string, Texts>;

    const std::string* Find(const std::string& key, const std::string& locale) const;

    Locales localeConfigs, bakLocaleConfigs;
};
