#include "engine/draw/Screen.h"
#include "game/world/ClientMgr.h"
#include "game/lobby/PrivacyModel.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/boot/BootFixture.h"

struct StartTest : BootFixture {};

TEST_F(StartTest, APlayerWhoIsKnownWaitsAtTheTitleAndPlaysWithoutAServer) {
    Start();
    Frames(3);
    Picture("loading-first.png");
    Await(SceneType::Login);
    Frames(30);
    Pictures("title");
    EXPECT_EQ(Scene(), SceneType::Login);
    Tap("Login/PlayButton");
    Await(SceneType::Loading);
    Frames(4);
    Picture("loading.png");
    Await(SceneType::Game);
}

// It is paid in the moment in which it is won, and the game may end while that is shown.
TEST_F(StartTest, AWonLevelIsNotOfferedAgain) {
    Save().UpgradeData.MapUpgradeData.GetOrAdd("1").LevelResults.GetOrAdd("1004").Success = true;
    Save().MaxLevel = Save().LastLevel = 1004;
    StartToTitle();
    Tap("Login/PlayButton");
    Await(SceneType::Game);
    EXPECT_EQ(Save().LastLevel, 1005);
}

TEST_F(StartTest, NothingIsLoadedWithoutConsent) {
    Start(false);
    Play(3);
    Pictures("privacy");
    EXPECT_EQ(Scene(), SceneType::Loading);
    Tap("PrivacyPolicy/__Panel/AgreeButton");
    Await(SceneType::Login);
    EXPECT_FALSE(PrivacyModel::Instance().ShouldShowPrivacy());
    Await(SceneType::Game);   // who has no character yet need not tap
}

// What cannot be loaded leaves a question: once more, or on to what can be played.
TEST_F(StartTest, AFailedLoadingHasAWayOn) {
    StartToTitle();
    auto asked = [] { return UIManager::Instance().GetUIWindow("Common/Notice"); };
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 7001});   // whose restaurant was never downloaded
    Await(asked);
    Play(0.5f);
    Pictures("loading-failed");
    Tap("Notice/__Panel/OkButton");
    EXPECT_FALSE(asked());
    Await(asked);
    Play(0.5f);
    Tap("Notice/__Panel/CancelButton");
    Await(SceneType::World);
}

// There are worlds and restaurants in it that this one does not have.
TEST_F(StartTest, ASaveOfANewerGameCanBePlayed) {
    Save().LastWorldId = 9;
    Save().LastLevel = 9003;
    ExpectLog(testing::HasSubstr("There is no world 9"));
    StartToTitle();
    Tap("Login/PlayButton");
    Await(SceneType::Game);
    EXPECT_EQ(ClientMgr::Instance().CurrWorldId(), 1);
}

TEST_F(StartTest, OfSeveralWishesTheLastOneCounts) {
    StartToTitle();
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    SceneFsm::Instance().ChangeScene(EnterWorldParm{.WorldId = 1});
    Await(SceneType::World);
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    Await(SceneType::Loading);
    Frames(5);
    SceneFsm::Instance().BackToLogin();   // the account was taken over, for instance
    Await(SceneType::Login);
    Frames(60);
    EXPECT_EQ(Scene(), SceneType::Login);
}
