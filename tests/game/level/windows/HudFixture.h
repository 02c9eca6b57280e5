// The HUD of a level whose time, guests and rules the test sets.
#pragma once

#include "engine/ui/Label.h"
#include "game/config/WorldConfigManager.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/roles/ComboManager.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/GameUIController.h"
#include "game/save/StorageCook.h"
#include "game/ui/windows/UIRoot.h"
#include "tests/game/level/GuestFixture.h"

// Sets up what a GameUIController needs around it: a world, a scene, combos and a desk. Begin can
// be called again within a test, and hud then points to the HUD opened last.
struct HudFixture : GuestFixture {
    HudFixture() {
        WorldConfigManager::InitConfigs();
        level.WorldId = 1;
        level.WorldConfig = WorldConfigManager::Instance().GetWorldConfig(1);
        PlayerSave().MaxLevel = 3060;                // unlocks all boosts
        level.SceneFsmGame = &scene;
        // The shared pointer owns nothing and merely points to level, so it won't delete this
        // member of the fixture.
        scene.lvCollection = {std::shared_ptr<void>(), &level};
        level.ComboMgr = std::make_shared<ComboManager>();
        level.DeskCtr = UIRoot::Instance().mRoot().Make("Desk").Add<DeskController>();
        level.DeskCtr->Owner().Make("FlyCoinRoot");
        level.DeskCtr->Owner().Make("PayRoot");
        level.BoostConfigs = &GameConfigManager::Instance().BoostConfigs;
    }
    // Three guests keep the level from ending for want of guests; with 0 it ends, unless the rules
    // let guests loop.
    void Begin(CopyConfig rules, int guests = 3) {
        SetLevel(std::move(rules), std::vector<TimelineCustomerInfo>(static_cast<size_t>(guests), {.Time = 1000, .Foods = {1}}));
        level.CustomerMgr->Init(level);
        scene.BeginLevel();
        scene.Resume();
        // Comes after BeginLevel and Resume, so that the clock starts at 0 whatever they have set.
        scene.SceneTotalElapseTime = scene.AdditionalTime = 0;
        hud = GameUIController::Open(level);
        ASSERT_TRUE(hud);
    }
    Node& Part(const std::string& path) { return *hud->Owner().Find(path); }
    std::string Text(const std::string& path) { return Part(path).Get<Label>()->Text(); }

    SceneFsmGame scene;
    GameUIController* hud = nullptr;
};
