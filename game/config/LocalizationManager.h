// Translates text keys into the player's language, also for all labels once this manager exists. The texts come from
// LocaleConfigManager.
#pragma once

#include "engine/core/Manager.h"
#include "game/core/Format.h"

#include <string>
#include <string_view>
#include <vector>

class LocalizationManager : public Manager<LocalizationManager> {
public:
    const std::vector<std::string> supportedLocale{"en", "de"};

    // The text for "&key.UI_ok" or "UI_ok"; an unknown key is returned, without its "&key.".
    std::string GetLocalizedString(std::string_view key) const { return GetLocalizedString(key, currentLocale); }
    std::string GetLocalizedString(std::string_view key, const std::string& givenLocale) const;
    // The same with its slots filled.
    template <class... Values>
    std::string GetLocalizedStringWithFormats(std::string_view key, const Values&... values) const {
        std::string text = GetLocalizedString(key);
        return text == key ? text : Format(text, values...);
    }

    // Uses the saved language; if there is none, or it isn't supported, the device's, which is then saved.
    void MatchLanguage();
    std::string GetSystemLanguage() const;              // English if the device's isn't supported
    bool SetCurrentLocale(const std::string& locale);   // false if it is the current one or not supported
    const std::string& GetCurrentLocale() const { return currentLocale; }

    // The address of a web page in the player's language, if the server has it.
    static std::string LocalizedPage(const std::string& page);

    static inline PerRun<int> World{[] { return 1; }};   // whose coins texts name when they say {coins}

    void ForceShowKey() { isForceShowKey = true; }      // keys instead of texts, for this run

private:
    void Created() override;
    bool Supports(std::string_view locale) const;

    std::string currentLocale = "en";
    bool isForceShowKey = false;
};

namespace GameTextUtils {

std::string GetRandomTip();   // for loading screens; empty until there are texts

}  // namespace GameTextUtils
