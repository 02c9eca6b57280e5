// Turns text keys into the words of the player's language. From its first use on labels show their terms in it.
#pragma once

#include "engine/core/Manager.h"
#include "game/core/Format.h"

#include <string>
#include <string_view>
#include <unordered_map>

class LocalizationManager : public Manager<LocalizationManager> {
public:
    // The text of "&key.UI_ok" or "UI_ok"; a key without one shows as itself.
    std::string GetLocalizedString(std::string_view key);
    // The same with its slots filled.
    template <class... Values>
    std::string GetLocalizedStringWithFormats(std::string_view key, const Values&... values) {
        return Format(GetLocalizedString(key), values...);
    }

private:
    void Created() override;

    std::unordered_map<std::string, std::string> texts;
};
