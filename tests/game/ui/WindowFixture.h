// A fixture with the game's texts, for tests of windows.
#pragma once

#include "engine/draw/Screen.h"
#include "game/config/LocaleConfigManager.h"
#include "game/config/LocalizationManager.h"
#include "game/ui/windows/UIManager.h"
#include "tests/Fixture.h"

// For tests that open windows with another fixture: without this call labels show their keys.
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
