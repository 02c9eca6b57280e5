/*
 * Runs the configuration manager against a test server and checks how it reads values, keeps them
 * and asks for new ones. Time is simulated with quarter-second frames, so pauses of ten minutes
 * pass quickly, while Await lets real replies arrive in between.
 */
#include "game/net/GMCommonConfigManager.h"

#include "game/core/EventManager.h"
#include "tests/game/net/ServerFixture.h"

namespace {

struct GMCommonConfigManagerTest : ServerFixture {
    // Counts log lines with these words, and hides them from the fixture.
    void Count(std::string words) {
        // SetListener hands back the listener it replaces, and lines without the words are passed
        // on to that one.
        others = Log::SetListener([this, words](LogLevel level, std::string_view line) {
            if (line.find(words) != line.npos) ++lines;
            else others(level, line);
        });
    }
    void Pass(float seconds) { Frames(static_cast<int>(seconds * 4), 0.25f); }
    void TearDown() override { Log::SetListener(others); }

    int lines = 0;
    Log::Listener others;
    GMCommonConfigManager& config = GMCommonConfigManager::Instance();
};

TEST_F(GMCommonConfigManagerTest, SwitchesFollowTheServer) {
    int changes = 0;
    auto told = EventManager::Instance().Listen<GMCommonConfigRefreshEvent>([&](auto&) { ++changes; });
    EXPECT_TRUE(config.GetBool("openMap99", true));
    server.SetConfig("common", R"({"openMap99":true,"count":3,"name":"x","list":[1]})");
    config.Init();
    Await([&] { return config.GetBool("openMap99", false); });
    EXPECT_EQ(config.GetInt("count", 0), 3);
    // "x" is no number, so the caller's default comes back.
    EXPECT_EQ(config.GetFloat("name", 0.5f), 0.5f);
    EXPECT_EQ(config.GetString("name", ""), "x");
    EXPECT_EQ(config.GetObject("list", {}).Size(), 1u);

    // A broken text changes nothing, and the server is still asked again.
    Count("The server's configuration is not used: line 1");
    server.SetConfig("common", "{");
    // One second more than the regular pause of 600 seconds.
    Pass(601);
    Await([&] { return lines == 1; });
    EXPECT_EQ(config.GetInt("count", 0), 3);
    server.SetConfig("common", R"({"count":4})");
    Pass(601);
    Await([&] { return config.GetInt("count", 0) == 4; });
    // The new text lacks this key, so the default is returned: a new configuration replaces the
    // old one as a whole.
    EXPECT_FALSE(config.GetBool("openMap99", false));
    // One change for the first text and one for count 4; the broken text in between must not be
    // announced.
    EXPECT_EQ(changes, 2);
}

TEST_F(GMCommonConfigManagerTest, OnlyTheFirstFailuresAreRetriedSoon) {
    server.Fail("GET /client_config", {.status = 500, .times = Fault::Always});
    config.Init();
    auto asked = [&] { return std::ranges::count(server.TakeRoutes(), "GET /client_config") > 0; };
    for (float pause : {20, 20, 600, 600}) {
        Await(asked);
        Await([] { return Http::Instance().Idle(); });
        // For a pause of 20, nothing may be asked during 19 seconds, and the next request must
        // come once 20.25 have passed.
        Pass(pause - 1);
        EXPECT_FALSE(asked()) << pause;
        Pass(1.25f);                                 // no longer: the next pause begins with an answer that may come at once
    }
}

}  // namespace
