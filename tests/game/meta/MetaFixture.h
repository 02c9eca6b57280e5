// A player whose days pass by the server's clock.
#pragma once

#include "game/config/GameConfigManager.h"
#include "game/config/WorldConfigManager.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageCook.h"
#include "game/world/ClientMgr.h"
#include "tests/game/net/ServerFixture.h"
#include "tests/game/ui/WindowFixture.h"

class MetaFixture : public ServerFixture {
protected:
    static constexpr int64_t hour = 3'600'000, day = 24 * hour;

    MetaFixture() {
        LoadTexts();
        GameConfigManager::InitConfigs();
        WorldConfigManager::InitConfigs();
        ClientMgr::Instance().DebugFinishLevel(1020);
        ClientMgr::Instance().EnterWorld(1);
        PlayerSave().RoleData.CreatedTime = 1;       // the player is not new
        WorldGuideManager::Instance().SaveStep(GuideStepEnum::E_BoostStore);   // and knows the shop
        EXPECT_TRUE(LogIn());
        Pass(0);
    }
    // Moves the server's clock and the device's.
    void Pass(int64_t milliseconds) {
        int64_t now = Clock::Instance().UtcNow() + milliseconds;
        Clock::Instance().SetUtc(now);
        server.SetTime(static_cast<uint64_t>(now));
        bool answered = false;
        APIManager::Instance().HeartBeat([&answered] { answered = true; });
        Await([&answered] { return answered; });
        ASSERT_TRUE(APIManager::Instance().KnowsServerTime());
    }
};
