/*
 * Registers two checks that note their turn in a string, then moves between the title and the
 * restaurant to see when each is called. The delivery check keeps its turn until the test ends it,
 * while the reputation check ends its own, so the string shows both the order and any repeats.
 */
#include "game/guide/checkchain/UpdateCheckManager.h"

#include "tests/game/QuietLobby.h"
#include "tests/game/boot/BootFixture.h"

struct UpdateCheckManagerTest : BootFixture {
    void GoTo(SceneType scene) {
        if (scene == SceneType::Game) SceneFsm::Instance().ChangeScene(EnterGameParm{.LevelID = 1001});
        else SceneFsm::Instance().BackToLogin();
        // Loading is awaited first because, from one restaurant to the next, the wait for Game
        // alone could end in the old scene.
        Await(SceneType::Loading);
        Await(scene);
        Play(3);
    }
};

TEST_F(UpdateCheckManagerTest, TheRestaurantShowsOneThingAtATime) {
    auto& checks = UpdateCheckManager::Instance();
    std::string shown;
    checks.Add(UpdateCheckType::deliver, [&] { shown += "delivery "; });
    checks.Add(UpdateCheckType::reputation, [&] {
        shown += "reputation ";
        checks.EndCur(UpdateCheckType::reputation);
    });
    StartToTitle();
    QuietLobby();
    Play(1);
    EXPECT_EQ(shown, "");
    GoTo(SceneType::Game);
    EXPECT_EQ(shown, "delivery ");
    checks.EndCur(UpdateCheckType::reputation);   // it is not its turn
    Play(1);
    EXPECT_EQ(shown, "delivery ");

    GoTo(SceneType::Login);   // its turn was not ended, so it comes again
    GoTo(SceneType::Game);
    EXPECT_EQ(shown, "delivery delivery ");
    GoTo(SceneType::Game);    // also in the next restaurant, however short the way
    EXPECT_EQ(shown, "delivery delivery delivery ");
    checks.EndCur(UpdateCheckType::deliver);
    Play(1);
    EXPECT_EQ(shown, "delivery delivery delivery reputation ");
}
