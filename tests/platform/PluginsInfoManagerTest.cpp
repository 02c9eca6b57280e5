#include "platform/PluginsInfoManager.h"

#include "engine/data/Files.h"
#include "platform/Attribution.h"
#include "tests/Fixture.h"

#include <cstdlib>

struct PluginsInfoManagerTest : Fixture {
    static constexpr const char* key = "abcdefghijklmnop";
    static void Prepare(const char* withKey) {
        const char* json = R"({"m_Map":{"Adjust":{"events":[{"key":"purchase","value":"4f8"},{"key":"purchase","value":"x"}],"trackers":[{"key":"Invite","value":"abc"}]}}})";
        Files::Replace(Files::DataFolder() + "/attribution.json", R"({"TrackerAddress":"https://tracker.example/"})");
        Files::Replace(Files::DataFolder() + "/PluginsConfig.txt", PluginsInfoManager::SaveToResourceJson(json, withKey).value() + "\n");
        setenv("ORLENTA_PLUGINS_KEY", key, 1);
    }
    ~PluginsInfoManagerTest() override { unsetenv("ORLENTA_PLUGINS_KEY"); }
};

TEST_F(PluginsInfoManagerTest, APreparedBuildHasOnlyItsOwnServices) {
    Prepare(key);
    const PluginsInfoManager& plugins = PluginsInfoManager::Instance();
    EXPECT_TRUE(plugins.UsePlugin("Adjust"));
    EXPECT_FALSE(plugins.UsePlugin("adjust") || plugins.Allows("FaceBook"));
    EXPECT_TRUE(Attribution::Instance().Ready());
    EXPECT_EQ(Attribution::Instance().Token("purchase"), "4f8");
    EXPECT_EQ(Attribution::Instance().Token("launch"), "");
    EXPECT_EQ(Attribution::Instance().TrackerUrl("Invite"), "https://tracker.example/abc");
}

TEST_F(PluginsInfoManagerTest, TheWrongKeyCountsAsNoConfiguration) {
    ExpectLog(testing::HasSubstr("PluginsConfig.txt cannot be read"));
    Prepare("ponmlkjihgfedcba");
    EXPECT_FALSE(PluginsInfoManager::Instance().UsePlugin("Adjust"));
    EXPECT_TRUE(PluginsInfoManager::Instance().Allows("FaceBook"));
    EXPECT_EQ(Attribution::Instance().Token("purchase"), "");
}
