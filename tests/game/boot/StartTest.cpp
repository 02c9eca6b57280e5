#include "game/lobby/PrivacyModel.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/boot/BootFixture.h"

struct StartTest : BootFixture {};

TEST_F(StartTest, APlayerWhoIsKnownWaitsAtTheTitleAndPlaysWithoutAServer) {
    Start();
    Frames(3);
    Picture("loading-first.png");
    Until([] { return Scene() == SceneType::Login; });
    Frames(30);
    Picture("title.png");
    EXPECT_EQ(Scene(), SceneType::Login);
    Tap("Login/PlayButton");
    Until([] { return Scene() == SceneType::Loading; });
    Frames(4);
    Picture("loading.png");
    Until([] { return Scene() == SceneType::Game; });
}

TEST_F(StartTest, NothingIsLoadedWithoutConsent) {
    Start(false);
    Play(3);
    Picture("privacy.png");
    EXPECT_EQ(Scene(), SceneType::Loading);
    Tap("PrivacyPolicy/__Panel/AgreeButton");
    Until([] { return Scene() == SceneType::Login; });
    EXPECT_FALSE(PrivacyModel::Instance().ShouldShowPrivacy());
    Until([] { return Scene() == SceneType::Game; });   // who has no character yet need not tap
}

// What cannot be loaded leaves a question: once more, or on to what can be played.
TEST_F(StartTest, AFailedLoadingHasAWayOn) {
    StartToTitle();
    auto asked = [] { return UIManager::Instance().GetUIWindow("Common/Notice"); };
    for (int tries = 0; tries < 2; ++tries)
        for (const char* missing : {"no template \"UI/Map7/map7\"", "Map7Config"}) ExpectLog(testing::HasSubstr(missing));
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 7001});
    Until(asked);
    Play(0.5f);
    Picture("loading-failed.png");
    Tap("Notice/__Panel/OkButton");
    EXPECT_FALSE(asked());
    Until(asked);
    Play(0.5f);
    Tap("Notice/__Panel/CancelButton");
    Until([] { return Scene() == SceneType::World; });
}

TEST_F(StartTest, OfSeveralWishesTheLastOneCounts) {
    StartToTitle();
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    SceneFsm::Instance().ChangeScene(EnterWorldParm{.WorldId = 1});
    Until([] { return Scene() == SceneType::World; });
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    Until([] { return Scene() == SceneType::Loading; });
    Frames(5);
    SceneFsm::Instance().BackToLogin();   // the account was taken over, for instance
    Until([] { return Scene() == SceneType::Login; });
    Frames(60);
    EXPECT_EQ(Scene(), SceneType::Login);
}
