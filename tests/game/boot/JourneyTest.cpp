// The whole game as a player sees it, from the first start on, with a server that also has the bundles of the second restaurant.
#include "engine/data/Files.h"
#include "game/boot/ClientMgr.h"
#include "game/boot/GameMain.h"
#include "game/boot/SceneFsm.h"
#include "game/config/MapTables.h"
#include "game/economy/CoinModel.h"
#include "game/economy/DiamondModel.h"
#include "game/economy/KeyModel.h"
#include "game/level/customers/RobotController.h"
#include "game/level/session/LevelCollection.h"
#include "game/level/session/LevelResult.h"
#include "game/level/session/SceneFsmGame.h"
#include "game/level/windows/EnergyModel.h"
#include "game/level/windows/GameUIController.h"
#include "game/save/StorageCommon.h"
#include "game/save/StorageManager.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/net/ServerFixture.h"

#include <filesystem>

class JourneyTest : public ServerFixture {
protected:
    JourneyTest() { std::filesystem::create_directory_symlink(Files::ContentFolder() + "/server", folder + "/served"); }

    // What somebody taps who wants to go on, whatever lies open.
    bool GoOn() {
        static constexpr const char* ways[] = {
            "Notice/__Panel/ButtonGroup/OKButton",
            "PrivacyPolicy/__Panel/AgreeButton",
            "Login/PlayButton",
            "LevelFailedMaskUI/Hole",
            "ReviveUI/__Panel/ButtonGroup/DiamondPurchaseButton",
            "LevelFailedUINew/__Panel/ButtonGroup/RetryButton",
            "LevelVictoryUI/__Panel/BottomUI/ContinueButton",
            "EnterGameUI/__Panel/Body/ButtonGroup/StartButton",
            "MainUI/StartButton",
        };
        for (const char* way : ways) {
            if (!CanTap(way)) continue;
            Tap(way);
            return true;
        }
        return false;
    }
    // Loading and the server take real time, so the game's goes slowly while nothing can be tapped.
    void GoOnUntil(const std::function<bool()>& reached) {
        auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
        while (!reached()) {
            if (std::chrono::steady_clock::now() > end) return void(ADD_FAILURE() << "there is no way on");
            Frames(GoOn() ? 20 : 1);
            std::this_thread::yield();
        }
    }

    static LevelCollection* Level() {
        auto* hud = UIManager::Instance().GetUIWindow<GameUIController>("Common/GameUI");
        return hud && hud->LevelCollection && hud->LevelCollection->SceneFsmGame->IsStart && !hud->LevelCollection->SceneFsmGame->IsPause ? hud->LevelCollection : nullptr;
    }
    // Works in the kitchen, or only looks on, until the level ends.
    static void Cook(bool works = true) {
        RobotController player(*Level());
        player.Running = works;
        while (Level()) {
            player.Tick(1 / 30.0f);
            Engine::Current().Frame(1 / 30.0f);
        }
    }
    void Win(int levelId) {
        for (int tries = 1; ClientMgr::Instance().MaxLevel() < levelId; ++tries) {
            ASSERT_LE(tries, 10) << "level " << levelId;
            if (EnergyModel::Instance().IsEnergyEmpty()) Clock::Instance().SetUtc(Clock::Instance().UtcNow() + 3'600'000);
            GoOnUntil([] { return Level(); });
            Cook();
        }
    }
};

TEST_F(JourneyTest, FromTheFirstStartToTheSecondRestaurant) {
    GameMain::Start();
    for (int levelId = 1001; levelId <= 1020 && !HasFailure(); ++levelId) Win(levelId);
}
