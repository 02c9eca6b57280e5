// A player at the whole game, from its start on, with a server that also has the bundles of the second restaurant. He taps on what
// he sees; in the kitchen the automatic player works for him.
#pragma once

#include "engine/data/Files.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/world/ClientMgr.h"
#include "game/boot/GameMain.h"
#include "game/boot/SceneFsm.h"
#include "game/config/MapTables.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/EnergyModel.h"
#include "game/guide/tutorial/GameGuideManager.h"
#include "game/level/customers/RobotController.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/GameUIController.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageCook.h"
#include "game/ui/windows/TipBubble.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/guide/Pointed.h"
#include "tests/game/net/ServerFixture.h"

#include <filesystem>

class PlayerFixture : public ServerFixture {
protected:
    PlayerFixture() { std::filesystem::create_directory_symlink(Files::ContentFolder() + "/server", folder + "/served"); }

    static StorageCook& Save() { return PlayerSave(); }

    static constexpr const char* revival = "ReviveUI/__Panel/ButtonGroup/DiamondPurchaseButton";
    bool Affords(const std::string& button) { return std::stoi(At(button + "/Text").Get<Label>()->Text()) <= DiamondModel::Instance().DiamondNumber(); }

    // What somebody taps who wants to play on, whatever lies open.
    bool GoOn() {
        if (std::optional<Vec2> hole = GuideHole()) {    // nothing else takes a tap meanwhile
            TapAt(*hole);
            return true;
        }
        static constexpr const char* ways[] = {
            "UIRoot/CloseCatcher/Area",                  // a bubble goes with any tap
            "Notice/__Panel/OkButton",
            "PrivacyPolicy/__Panel/AgreeButton",
            "ChooseProgress/__Panel/Saves/Local/KeepButton",
            "CreateRoleUI/Root/__SelectSex/NextButton",
            "Login/PlayButton",
            "UICGVideo/SkipButton",
            "Pause/__Panel/ContinueButton",
            "LevelFailedMaskUI/Hole",
            revival,
            "ReviveUI/__Panel/CloseButton",
            "LevelFailedUINew/__Panel/ButtonGroup/RetryButton",
            "LevelVictoryUI/__Panel/BottomUI/ContinueButton",
            "CommonGetRewardNew/Button",
            "RovaSprintOpenBoxUI/Button",
            "Notice3/__Panel/OkButton",
            "EnterGameUI/__Panel/Body/ButtonGroup/StartButton",
            "BuffSelectUI/__Panel/MainGroup/Buff1",
            "MainUI/RightBottomUI/StartButton",
            "MainUI/LeftBottomUI/ResidentGroup/ReturnButton",
        };
        for (const char* way : ways) {
            if (!CanTap(way) || (way == revival && !Affords(way))) continue;
            Tap(way);
            return true;
        }
        for (Node* root : Scene::Instance().Roots())
            for (Button* button : root->GetAllBelow<Button>(false)) {
                if (button->Owner().Name() != "CloseButton" || !CanTap(button->Owner())) continue;
                Tap(button->Owner());
                return true;
            }
        // Some only say something, and go with a tap anywhere, or beside them.
        UIWindow* front = UIManager::Instance().Front();
        if (!front || (!front->Owner().Get<Button>() && !front->Owner().GetBelow<TipBubble>())) return false;
        TapAt({3, 3});
        return true;
    }
    // The game's time flies while something moves on the screen. When there is nothing to tap for long, files or the server are
    // awaited, which take real time.
    void GoOnUntil(const std::function<bool()>& reached) {
        using Real = std::chrono::steady_clock;
        auto end = Real::now() + std::chrono::minutes(2), last = Real::now();
        for (int idle = 0; !reached(); ++idle) {
            if (Real::now() > end) {
                Picture("stuck.png");
                ADD_FAILURE() << "there is no way on; open are" << Seen();
                return;
            }
            float passed = std::chrono::duration<float>(Real::now() - std::exchange(last, Real::now())).count();
            if (GoOn()) idle = 0;
            Frames(1, idle < 180 ? 1 / 60.0f : std::min(passed, 1 / 60.0f));
            std::this_thread::yield();
        }
    }
    static std::string Seen() {
        std::string names;
        for (Node* root : Scene::Instance().Roots())
            for (Canvas* canvas : root->GetAllBelow<Canvas>(false)) names += " " + canvas->Owner().Path();
        return names;
    }
    // The running level; null while there is none.
    static LevelCollection* Level() {
        auto* hud = UIManager::Instance().GetUIWindow<GameUIController>("Common/GameUI");
        LevelCollection* level = hud ? hud->LevelCollection : nullptr;
        return level && level->SceneFsmGame->IsStart && !level->SceneFsmGame->IsPause ? level : nullptr;
    }
    // Works in the kitchen, or only looks on, until the level ends or so many seconds have passed.
    static void Cook(bool works = true, float seconds = 10'000) {
        constexpr float frame = 1 / 30.0f;
        auto plays = [] {
            GameGuideManager::Instance().SkipGuide();    // he knows how
            return Level() != nullptr;
        };
        if (!plays()) return;
        RobotController player(*Level());
        player.Running = works;
        for (; plays() && seconds > 0; seconds -= frame) {
            player.Tick(frame);
            Engine::Current().Frame(frame);
        }
    }
};
