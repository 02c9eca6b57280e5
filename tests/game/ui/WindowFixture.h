// A game whose windows show their texts.
#pragma once

#include "engine/draw/Screen.h"
#include "game/boot/LocalizationManager.h"
#include "game/config/LocaleConfigManager.h"
#include "game/ui/windows/UIManager.h"
#include "tests/Fixture.h"

class WindowFixture : public Fixture {
protected:
    WindowFixture() {
        LocalizationManager::Instance();
        LocaleConfigManager::Instance().LoadBakLocale();
        LocaleConfigManager::Instance().InitConfigs();
    }
};
