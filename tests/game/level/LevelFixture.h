// The restaurant scene with its kitchen, chef and guests, entered as the loading screen does it, and levels that are played there.
#pragma once

#include "engine/core/Ascii.h"
#include "engine/data/Bundle.h"
#include "engine/data/Files.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Template.h"
#include "game/config/GameConfigManager.h"
#include "game/config/MapConfigManager.h"
#include "game/config/MapConfigSet.h"
#include "game/config/NPCConfigManager.h"
#include "game/config/WorldConfigManager.h"
#include "game/downloads/AssetConfigController.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/customers/AvatarConfig.h"
#include "game/level/customers/Customer.h"
#include "game/level/customers/CustomerManager.h"
#include "game/level/customers/RobotController.h"
#include "game/level/guide/GameGuideManager.h"
#include "game/level/kitchen/DeskController.h"
#include "game/level/session/GameEventDispatcher.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/MapRootController.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/scenes/SceneFsm.h"
#include "game/ui/windows/UIRoot.h"
#include "game/world/ClientMgr.h"
#include "game/world/LevelUtils.h"
#include "tests/game/ui/WindowFixture.h"

class LevelFixture : public WindowFixture {
protected:
    LevelFixture() {
        Sound::Instance().SetEffectFolder("Export/Audios/Sound");
        GameConfigManager::InitConfigs();
        WorldConfigManager::InitConfigs();
        NPCConfigManager::InitConfigs();
        AvatarConfig::Instance().Init();
        ClientMgr::Instance().Init();
        WorldGuideManager::Instance().StopAllGuide();    // as if the player knew them all
        GameGuideManager::Instance().BlockAllGuide();
    }

    // Further restaurants are downloaded; here their bundles lie beside the installed ones.
    static AssetRef FindAlsoOnServer(const std::string& path, AssetKind kind) {
        Assets& assets = Assets::Instance();
        for (AssetRef found : {assets.FindBuiltIn(path, kind), assets.FindInstalled(path, kind)})
            if (found) return found;
        std::string name = LowerCase(path);
        size_t slash = std::min(name.rfind('/'), name.size());
        static PerRun<std::map<std::string, BundleRef>> bundles;
        auto [bundle, unknown] = bundles->try_emplace(name.substr(0, slash));
        std::string file = fmt::format("{}/server/android/{}/{}.ab", Files::ContentFolder(),
                                       AssetConfigController::Instance().RootVersion, bundle->first);
        if (unknown && Files::Exists(file)) bundle->second = Bundle::Open(file);
        return bundle->second ? bundle->second->Find(name.substr(slash + 1), kind) : nullptr;
    }

    // `change` can alter the kitchen's tables and nodes.
    void EnterRestaurant(int levelId, const std::function<void(MapConfigSet& tables, Node& kitchen)>& change = {}) {
        Assets::Instance().SetSource(FindAlsoOnServer);
        MapConfigManager::Instance().GetMapConfigSet(CommonUtils::GetConfigMapIdByLevelId(levelId));   // now, so that nothing has to wait
        auto context = std::make_shared<LevelCollection>();
        context->PrepareInit(levelId, 0, {}, {});
        Node* map = Templates::Instance().Make(fmt::format("UI/Map{0}/map{0}", CommonUtils::GetMapIdByLevelId(levelId)), &UIRoot::Instance().mRoot());
        if (change) {
            auto tables = std::make_shared<MapConfigSet>(*context->MapConfigSet);
            change(*tables, *map->Find("GameIn"));
            context->MapConfigSet = tables;
        }
        SceneFsm::Instance().EnterTarget(EnterGameParm{.LevelID = levelId, .LevelCollection = context, .MapGoEntry = map});
        Until([&] { return context->SceneFsmGame; });    // leaving another restaurant may take a moment
        level = context.get();
    }
    void StartLevel(std::vector<BoostTypeEnum> boosts = {}) {
        level->ResetByGame(std::move(boosts));
        level->MapRoot->Enter();
        Until([this] {
            UIManager::Instance().CloseWindow("Common/BuffSelectUI");   // takes no help, however often the level was lost
            return Scene().IsStart() && !Scene().IsPause();
        });
    }
    // Lets the automatic player work for that long.
    void AutoPlay(float seconds) {
        RobotController player(*level);
        player.Running = true;
        for (int frame = 0; frame < static_cast<int>(seconds * 60); ++frame) {
            player.Tick(1 / 60.0f);
            Frames();
        }
    }
    // The same until the level is over.
    std::shared_ptr<LevelResult> PlayLevel() { return PlayLevel(RobotController(*level)); }
    std::shared_ptr<LevelResult> PlayLevel(RobotController player) {
        std::shared_ptr<LevelResult> result = level->LevelResult;
        player.Running = true;
        for (int frame = 0; Scene().IsStart() && !Scene().IsPause(); ++frame) {
            if (frame > 60 * 600) {
                ADD_FAILURE() << "level " << level->LevelId << " has no end: " << level->CustomerMgr->GetLeftCustomerCount() << " guests are stuck";
                break;
            }
            player.Tick(1 / 60.0f);
            Frames();
        }
        return result;
    }
    // Closes the windows that follow, until the lobby is back.
    void LeaveLevel() {
        Until([] {
            for (const char* name : {"LevelFailedMaskUI", "ReviveUI", "LevelFailedUINew", "LevelVictoryUI", "RovaSprintOpenBoxUI"})
                if (UIWindow* window = UIManager::Instance().GetUIWindow(fmt::format("Common/{}", name))) window->Close();
            return !ClientMgr::Instance().IsInGame();
        });
    }
    SceneFsmGame& Scene() { return *level->SceneFsmGame; }
    LevelResult& Result() { return *level->LevelResult; }

    LevelCollection* level = nullptr;
};
