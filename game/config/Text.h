// What the player reads: the text of a key, in his language.
#pragma once

#include "game/config/LocalizationManager.h"

inline std::string Text(std::string_view key) { return LocalizationManager::Instance().GetLocalizedString(key); }
