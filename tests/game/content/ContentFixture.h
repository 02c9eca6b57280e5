// For tests that check the game's own content. The tables are read as at the game's start, which must not log anything. A broken rule
// is printed with the row that breaks it.
#pragma once

#include "game/config/GameConfigManager.h"
#include "game/config/LocaleConfigManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/WorldConfigManager.h"
#include "tests/Fixture.h"

class ContentFixture : public Fixture {
protected:
    ContentFixture() {
        GameConfigManager::InitConfigs();
        WorldConfigManager::InitConfigs();
        MapConfigManager::Instance().InitConfigs();
        LocaleConfigManager::Instance().InitConfigs();
    }
    // Without its tables everything would fail, and bury the line that says why.
    void SetUp() override { ASSERT_FALSE(GameConfigManager::Instance().MapConfigs.empty()) << "the game's tables cannot be read"; }

    template <Record Row>
    static void CheckRule(bool holds, const Row& row, std::string_view rule) {
        if (holds) return;
        std::string text;
        WriteRecord(row, text);
        ADD_FAILURE() << rule << "\n  " << text;
    }
};

inline bool Contains(const std::vector<int>& list, int value) { return std::ranges::find(list, value) != list.end(); }
