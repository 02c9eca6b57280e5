// The player's language, as its code: "en".
#pragma once

#include "engine/core/Manager.h"

class LanguageModel : public Manager<LanguageModel> {
public:
    std::string GetLocale() const;
    void SetLocale(const std::string& code);
};
