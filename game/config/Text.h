// The text for a key in the player's language, with its slots filled.
#pragma once

#include "game/config/LocalizationManager.h"

inline std::string Text(std::string_view key) { return LocalizationManager::Instance().GetLocalizedString(key); }

template <class... Values>
std::string Text(std::string_view key, const Values&... values) {
    return LocalizationManager::Instance().GetLocalizedStringWithFormats(key, values...);
}
