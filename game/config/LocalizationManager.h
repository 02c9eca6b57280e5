// Turns text keys into the words of the player's language. From its first use on labels show their terms in it; the words come
// from LocaleConfigManager.
#pragma once

#include "engine/core/Manager.h"
#include "game/core/Format.h"

#include <string>
#include <string_view>
#include <vector>

class LocalizationManager : public Manager<LocalizationManager> {
public:
    const std::vector<std::string> supportedLocale{"en", "de"};

    // The text of "&key.UI_ok" or "UI_ok"; a key without one shows as itself.
    std::string GetLocalizedString(std::string_view key) const { return GetLocalizedString(key, current_locale); }
    std::string GetLocalizedString(std::string_view key, const std::string& givenLocale) const;
    // The same with its slots filled.
    template <class... Values>
    std::string GetLocalizedStringWithFormats(std::string_view key, const Values&... values) const {
        std::string text = GetLocalizedString(key);
        return text == key ? text : Format(text, values...);
    }

    // The language that the save knows; else the device's, which is then saved.
    void MatchLanguage();
    std::string GetSystemLanguage() const;
    bool SetCurrentLocale(const std::string& locale);   // false when it is no other one, or not supported
    const std::string& GetCurrentLocale() const { return current_locale; }

    void ForceShowKey() { isForceShowKey = true; }      // for the rest of the run

private:
    void Created() override;
    bool Supports(std::string_view locale) const;

    std::string current_locale = "en";
    bool isForceShowKey = false;
};

namespace GameTextUtils {

std::string GetRandomTip();   // for who waits; empty before there are any texts

}  // namespace GameTextUtils
