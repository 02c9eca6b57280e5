// The game's texts, by language and key. Texts that an activity brings along take precedence (ReplaceLocalConfigManager).
#pragma once

#include "engine/core/Manager.h"

#include <string>
#include <unordered_map>

class LocaleConfigManager : public Manager<LocaleConfigManager> {
public:
    void LoadBakLocale();   // the few built-in texts, for use until the others are read, and for what these lack
    void InitConfigs();     // all texts; a language that cannot be read stays as it was

    bool HasTexts() const { return !localeConfigs.empty() || !bakLocaleConfigs.empty(); }
    // The text for a key, in English if it isn't translated, with references such as %{other_key} replaced by those texts. An unknown key
    // is returned as it is.
    std::string GetLocalString(const std::string& key, const std::string& locale) const;

private:
    using Texts = std::unordered_map<std::string, std::string>;   // by key
    using Locales = std::unordered_map<std::string, Texts>;

    const std::string* Find(const std::string& key, const std::string& locale) const;

    Locales localeConfigs, bakLocaleConfigs;
};
