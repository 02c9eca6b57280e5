// A player who has never seen the game: taps where a guide points, at a human pace, and cooks when it is over.
#include "engine/core/Device.h"
#include "game/guide/tutorial/WorldGuideManager.h"
#include "game/save/StorageManager.h"
#include "tests/game/boot/PlayerFixture.h"

namespace {

struct Variant {
    const char* name;
    int width;
    const char* language;
};

struct GuidedStartTest : PlayerFixture, testing::WithParamInterface<Variant> {};

}  // namespace

TEST_P(GuidedStartTest, FollowingTheGuidesWinsTheFirstLevels) {
    Screen::Instance().SetSize(GetParam().width, 750);
    Device::Instance().language = GetParam().language;
    GameMain::Start();
    // The score check below does not abort the test, so HasFailure ends the loop: after a lost
    // level, waiting for the next one would make no sense.
    for (int levelId = 1001; levelId <= 1004 && !HasFailure(); ++levelId) {
        GoOnUntil([] { return Level(); });
        ASSERT_EQ(Level()->LevelId, levelId);
        // Holding the shared pointer keeps the result readable for the score check, even if the
        // level is gone when PlayAsShown returns.
        std::shared_ptr<LevelResult> result = Level()->LevelResult;
        PlayAsShown(fmt::format("guided-{}-{}", GetParam().name, levelId));
        EXPECT_GE(result->CurrentScore, result->NeedScore) << levelId << " is lost";
    }
}

INSTANTIATE_TEST_SUITE_P(Shapes, GuidedStartTest, testing::Values(Variant{"phone", 1334, "en"}, Variant{"tablet", 1000, "de"}),
                         [](const auto& info) { return std::string(info.param.name); });

// A save from before there were guides.
struct EarlierPlayerTest : PlayerFixture {};

TEST_F(EarlierPlayerTest, APlayerAtLevelFifteenGetsNoBeginnersGuides) {
    GameMain::Start();
    GoOnUntil([] { return Level(); });
    ClientMgr::Instance().DebugFinishLevel(1014);
    // Both records of guides are emptied and saved before the restart, so the new start finds
    // progress up to 1014 but no trace of a lesson.
    Save().GuiderStepArray.Clear();
    Save().GameGuideData.Clear();
    StorageManager::Instance().SaveToLocal();
    Restart();
    GameMain::Start();
    std::vector<GuideStepEnum> lessons;
    GoOnUntil([&] {
        // This runs at each check of the condition, so a failure lists the steps that came up on
        // the way.
        if (GuideHole()) lessons.push_back(WorldGuideManager::Instance().CurrentStep());
        return Level();
    });
    EXPECT_THAT(lessons, testing::IsEmpty());
    EXPECT_EQ(Level()->LevelId, 1015);
    // The wait above ends as soon as the level exists; these frames give a guide inside it time to
    // start.
    Frames(30);
    EXPECT_FALSE(GameGuideManager::Instance().IsRunning());
}
