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
    // The front window's picture as on a phone, a tablet and a long phone: "store.png", "store-tablet.png", "store-long.png".
    void Pictures(const std::string& name) {
        for (auto [ending, width] : {std::pair{"", 1334}, {"-tablet", 1000}, {"-long", 1625}}) {
            Screen::Instance().SetSize(width, 750);
            Frames(2);
            Picture(name + ending + ".png");
        }
        Screen::Instance().SetSize(1334, 750);
    }
};
