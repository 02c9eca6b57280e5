// The guides of the windows, as somebody follows them who taps only where they point.
#include "game/config/MapTables.h"
#include "game/economy/EnergyModel.h"
#include "game/level/windows/EnterGamePreController.h"
#include "game/save/StorageCook.h"
#include "tests/game/guide/Pointed.h"
#include "tests/game/level/LevelFixture.h"

namespace {

struct WindowGuidesTest : LevelFixture {
    WindowGuidesTest() { WorldGuideManager::Instance().Reopen(); }

    // Taps in the hole, and returns which guides there were.
    std::vector<int> Follow(const std::string& name) {
        std::vector<int> steps;
        for (int shown = 0; Play(0.6f), WorldGuideManager::Instance().IsRunning(); ++shown) {
            Pictures(fmt::format("{}-{}", name, shown));
            steps.push_back(static_cast<int>(WorldGuideManager::Instance().CurrentStep()));
            TapAt(GuideHole().value());
        }
        return steps;
    }
};

}  // namespace

TEST_F(WindowGuidesTest, TheFirstStartWindow) {
    PlayerSave().GuiderStepArray.Add(static_cast<int>(GuideStepEnum::E_Target1));   // he has met guides before
    ClientMgr::Instance().DebugFinishLevel(1004);
    EnterRestaurant(1005);
    EnergyModel::Instance().SetEnergy(5);
    EnterGamePreController::Play(Scene().lvCollection);
    EXPECT_THAT(Follow("guide-start"), testing::ElementsAre(5, 5));
    Until([this] { return Scene().IsStart; });
}
