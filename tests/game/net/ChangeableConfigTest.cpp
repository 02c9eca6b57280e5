/*
 * Looks up configuration values, which a remote service may replace, and the test group of the
 * player. A file remote.json in the test's folder plays the service; without it the packed
 * defaults hold. AddChangeableConfig registers a default and returns the value that counts, and
 * Fetch brings in later changes.
 */
#include "game/net/ChangeableConfig.h"

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "platform/RemoteConfiguration.h"
#include "proto/account.pb.h"
#include "tests/game/net/ServerFixture.h"

namespace {

struct ChangeableConfigTest : ServerFixture {
    void Write(const char* name, const char* text) { Files::Replace(folder + "/" + name, text); }
    static bool Fetch() {
        bool finished = false;
        // A refused fetch is not waited for and gives false. Otherwise the wait must end before
        // this function returns, as the callback refers to the local variable finished.
        return ChangeableConfig::Instance().FetchDataAsync(true, [&] { finished = true; }) && (Await([&] { return finished; }), true);
    }
    ChangeableConfig& config = ChangeableConfig::Instance();
};

TEST_F(ChangeableConfigTest, WithoutAServiceTheDefaultsAreUsed) {
    EXPECT_FALSE(Fetch());
    EXPECT_EQ(config.AddChangeableConfig("game", ""), std::nullopt);
    EXPECT_EQ(config.GetRemoteStringValue("game"), std::nullopt);
    EXPECT_EQ(config.AddChangeableConfig("game", "packed"), "packed");
    EXPECT_EQ(config.GetRemoteStringValue("game"), "packed");
}

TEST_F(ChangeableConfigTest, RemoteValuesReplaceTheDefaults) {
    Write("remote.json", R"({"game":{"file":"new.json"},"world":{"worlds":[]},"open":true,"empty":""})");
    Write("new.json", "from afar");
    // An object with a file stands for that file's text, another object for its own JSON. An empty
    // remote value counts as missing, so the packed one stays.
    for (auto [key, value] : std::map<std::string, std::string>{
             {"game", "from afar"}, {"world", R"({"worlds":[]})"}, {"open", "true"}, {"empty", "packed"}, {"other", "packed"}})
        EXPECT_EQ(config.AddChangeableConfig(key, "packed"), value);
    EXPECT_TRUE(RemoteConfiguration::Instance().IsTrue("open"));

    // A name that leads out of the folder is refused with a log message. The fetch still ends,
    // brings nothing new, and the former value remains.
    Write("remote.json", R"({"game":{"file":"../secret"}})");
    ExpectLog(testing::HasSubstr("../secret is not a file name"));
    EXPECT_TRUE(Fetch());
    EXPECT_FALSE(config.HasNewRemoteData);
    EXPECT_EQ(config.GetRemoteStringValue("game"), "from afar");

    int before = RemoteConfiguration::Instance().Revision();
    Write("remote.json", R"({"game":"newer"})");
    EXPECT_TRUE(Fetch());
    EXPECT_TRUE(config.HasNewRemoteData);
    EXPECT_EQ(config.GetRemoteStringValue("game"), "newer");
    EXPECT_NE(RemoteConfiguration::Instance().Revision(), before);
}

TEST_F(ChangeableConfigTest, TheGroupBelongsToThePlayer) {
    Write("remote.json", R"({"group":"A"})");
    EXPECT_EQ(config.GetGroups(), "A");
    EXPECT_FALSE(config.IsTargetPlayer());
    // A group set for the player takes precedence over the remote one, and is stored at once.
    config.SetGroupId("B");
    EXPECT_EQ(config.GetGroups(), "B");
    EXPECT_EQ(Preferences::Instance().GetText("group"), "B");
    config.SetGroupId("");
    EXPECT_EQ(config.GetGroups(), "B");   // until the game ends
    EXPECT_FALSE(config.IsTargetPlayer());
    config.ForgetPlayer();
    EXPECT_EQ(config.GetGroups(), "A");
}

TEST_F(ChangeableConfigTest, FetchingValuesAlsoAsksForTheGroup) {
    Write("remote.json", R"({"group":"A"})");
    Tessaly::Network::API::Protocol::SGetTestGroups groups;
    groups.add_group_ids("C");
    groups.add_group_ids("D");
    server.SetAnswer(groups);
    ASSERT_TRUE(LogIn());
    ASSERT_TRUE(Fetch());
    Frames(3);
    Await([&] { return config.IsTargetPlayer(); });
    // Of the two groups that the server names, the first counts, and it takes precedence over the
    // remote A.
    EXPECT_EQ(config.GetGroups(), "C");
}

}  // namespace
