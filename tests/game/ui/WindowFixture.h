// A game whose windows show their texts.
#pragma once

#include "engine/draw/Screen.h"
#include "game/config/LocaleConfigManager.h"
#include "game/config/LocalizationManager.h"
#include "game/ui/windows/UIManager.h"
#include "tests/Fixture.h"

// For tests that open windows on another fixture: without it labels show their keys.
inline void LoadTexts() {
    LocalizationManager::Instance();
    LocaleConfigManager::Instance().LoadBakLocale();
    LocaleConfigManager::Instance().InitConfigs();
    if (const char* language = std::getenv("PICTURES_IN")) LocalizationManager::Instance().SetCurrentLocale(language);
}

class WindowFixture : public Fixture {
protected:
    WindowFixture() { LoadTexts(); }
};
