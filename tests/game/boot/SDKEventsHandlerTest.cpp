#include "game/core/EventManager.h"
#include "game/core/SDKEvents.h"
#include "game/ui/windows/UIManager.h"
#include "tests/game/boot/BootFixture.h"

struct SDKEventsHandlerTest : BootFixture {
    template <class Event>
    static void Raise(const Event& event) {
        EventManager::Instance().Raise(event);
    }
    static bool Asked() { return UIManager::Instance().GetUIWindow("Common/Notice"); }
};

TEST_F(SDKEventsHandlerTest, WhoIsLoggedInElsewhereGoesBackToTheTitle) {
    StartToTitle();
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    Raise(AccountLoginOtherDeviceEvent{});         // the scene changes under it
    Await(SceneType::Game);
    Raise(ConfirmWindowEvent{"Something else"});   // takes nobody's way on away
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
    Play(0.5f);
    Tap("Notice/__Panel/OkButton");
    Await(SceneType::Login);
}

TEST_F(SDKEventsHandlerTest, AnAdoptedSaveIsReadFromTheBeginning) {
    StartToTitle();
    Raise(ProfileReplacedEvent{});
    EXPECT_FALSE(Asked()) << "at the title nothing of the old save is shown";
    EXPECT_FALSE(SceneFsm::Instance().ClientInited);
    SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
    Await(SceneType::Game);
    EXPECT_TRUE(SceneFsm::Instance().ClientInited);
    Raise(ProfileReplacedEvent{.clear = true});
    Await(SceneType::Login);
}
