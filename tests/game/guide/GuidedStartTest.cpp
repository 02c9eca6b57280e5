// Somebody who has never seen the game. He taps where something points, at a person's pace, and nothing else.
#include "engine/core/Device.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/level/voziver/GoldFinger.h"
#include "game/save/StorageManager.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

struct Beginning {
    const char* name;
    int width;
    const char* language;
};

class GuidedStartTest : public PlayerFixture, public testing::WithParamInterface<Beginning> {
protected:
    static GoldFinger* MoneyFinger() { return Scene::Instance().Find("UIRoot")->GetBelow<GoldFinger>(false); }
    // The kitchen's own finger wipes over the money on the tables.
    void Imitate(Ref<GoldFinger> finger) {
        Vec2 at;
        for (auto action = Input::Action::Down; finger && finger->Running(); action = Input::Action::Move, Frames())
            Input::Instance().Add({action, 0, at = Screen::Instance().FromNode(finger->Owner(), {}), {}});
        Input::Instance().Add({Input::Action::Up, 0, at, {}});
        Frames();
    }
    // Also while a guide holds it up.
    static bool Plays() {
        auto* hud = UIManager::Instance().GetUIWindow<GameUIController>("Common/GameUI");
        return hud && hud->LevelCollection->SceneFsmGame->IsStart && !hud->LevelCollection->SceneFsmGame->HasEnded();
    }
    void PlayAsShown(int levelId) {
        constexpr float reaction = 0.9f;
        std::optional<Vec2> seen;
        float since = 0;
        int taps = 0;
        for (float seconds = 0; Plays() && seconds < 600; seconds += 1 / 60.0f) {
            Frames();
            if (GoldFinger* finger = MoneyFinger()) Imitate(finger);
            std::optional<Vec2> now = Pointed();
            if (!now || !seen || (*now - *seen).Length() > 20) since = 0;
            seen = now;
            since += 1 / 60.0f;
            if (!seen || since < reaction) continue;
            Picture(fmt::format("guided-{}-{}-{:02}.png", GetParam().name, levelId, taps++));
            TapAt(*seen, 6);
            since = 0;
        }
    }
};

}  // namespace

TEST_P(GuidedStartTest, WhoOnlyFollowsTheFingerWinsTheFirstLevels) {
    Screen::Instance().SetSize(GetParam().width, 750);
    Device::Instance().language = GetParam().language;
    GameMain::Start();
    for (int levelId = 1001; levelId <= 1004 && !HasFailure(); ++levelId) {
        GoOnUntil([] { return Level(); });
        ASSERT_EQ(Level()->LevelId, levelId);
        std::shared_ptr<LevelResult> result = Level()->LevelResult;
        PlayAsShown(levelId);
        EXPECT_GE(result->CurrentScore, result->NeedScore) << levelId << " is lost";
    }
}

INSTANTIATE_TEST_SUITE_P(Shapes, GuidedStartTest, testing::Values(Beginning{"phone", 1334, "en"}, Beginning{"tablet", 1000, "de"}),
                         [](const auto& info) { return std::string(info.param.name); });

// A save from before there were guides.
struct EarlierPlayerTest : PlayerFixture {};

TEST_F(EarlierPlayerTest, WhoIsAtLevelFifteenIsNotTaughtTheBeginning) {
    GameMain::Start();
    GoOnUntil([] { return Level(); });
    ClientMgr::Instance().DebugFinishLevel(1014);
    Save().GuiderStepArray.Clear();
    Save().GameGuideData.Clear();
    StorageManager::Instance().SaveToLocal();
    Restart();
    GameMain::Start();
    std::vector<GuideStepEnum> lessons;
    GoOnUntil([&] {
        if (GuideHole()) lessons.push_back(WorldGuideManager::Instance().CurrentStep());
        return Level();
    });
    EXPECT_THAT(lessons, testing::IsEmpty());
    EXPECT_EQ(Level()->LevelId, 1015);
    Frames(30);
    EXPECT_FALSE(GameGuideManager::Instance().IsRunning());
}
