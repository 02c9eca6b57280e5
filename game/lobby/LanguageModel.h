// The player's language, as its code: "en".
#pragma once

#include "engine/core/Manager.h"

#include <vector>

struct Language {
    std::string LKey, DisStr;                        // its code, and its own name
    bool IsEnabled = false;                          // the game speaks it
};

class LanguageModel : public Manager<LanguageModel> {
public:
    std::vector<Language> GetCfg() const;
    std::string GetLocale() const;
    void SetLocale(const std::string& code);         // only for the save; LocalizationManager changes the words
};
