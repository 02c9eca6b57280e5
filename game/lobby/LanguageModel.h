// The player's language, as its code: "en".
#pragma once

#include "engine/core/Manager.h"

#include <vector>

struct Language {
    std::string LKey, DisStr;                        // its code, and its own name
    bool IsEnabled = false;                          // whether the game has texts in it
};

class LanguageModel : public Manager<LanguageModel> {
public:
    std::vector<Language> GetCfg() const;
    std::string GetLocale() const;
    void SetLocale(const std::string& code);         // only saves it; LocalizationManager changes the texts
};
