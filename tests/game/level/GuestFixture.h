// A level's tables and its guests, without a kitchen.
#pragma once

#include "engine/sound/Sound.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/NPCConfigManager.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "tests/Fixture.h"

struct GuestFixture : Fixture {
    GuestFixture() {
        Sound::Instance().SetEffectFolder("Export/Audios/Sound");
        GameConfigManager::InitConfigs();
        NPCConfigManager::InitConfigs();
        AvatarConfig::Instance().Init();
        level.MapId = 1;
        level.LevelId = 1010;
        level.MapConfigSet = MapConfigSet::FileOf(1).Read<MapConfigSet>();
        level.CustomerTypeConfigs = &GameConfigManager::Instance().CustomerTypeConfigs;
        level.ComboConfigs = &GameConfigManager::Instance().ComboConfigs;
        level.CustomerMgr = std::make_shared<CustomerManager>();
        SetLevel({.SimSlotCount = 3, .ShuffleTimeline = 1, .OverlappedDefaultPatience = 40}, {});
        level.LevelResult = std::make_shared<LevelResult>(level);
    }

    void SetLevel(CopyConfig rules, std::vector<TimelineCustomerInfo> guests) {
        level.CopyConfig = std::make_shared<CopyConfig>(std::move(rules));
        level.TimelineConfig = std::make_shared<TimelineConfig>(TimelineConfig{level.LevelId, std::move(guests)});
    }

    LevelCollection level;
};
