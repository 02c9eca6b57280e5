// What the player reads: the text of a key, in his language, with its slots filled.
#pragma once

#include "game/config/LocalizationManager.h"

inline std::string Text(std::string_view key) { return LocalizationManager::Instance().GetLocalizedString(key); }

template <class... Values>
std::string Text(std::string_view key, const Values&... values) {
    return LocalizationManager::Instance().GetLocalizedStringWithFormats(key, values...);
}
