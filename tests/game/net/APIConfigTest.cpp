/*
 * Looks up requests by name while a setting limits the search to one group. CGetProfile and
 * CGetPersonas are found whatever the setting tried here.
 */
#include "game/net/APIConfig.h"

#include "game/core/ConfigurationController.h"
#include "tests/Fixture.h"

struct APIConfigTest : Fixture {};

TEST_F(APIConfigTest, TheSettingsCanLimitRequestsToOneGroup) {
    auto found = [](const std::string& only) {
        ConfigurationController::Instance().API_Config_Class_Name = only;
        std::string names;
        // The expected strings keep the order of this list. CNothing is in no group and must never
        // be found.
        for (const char* request : {"CGetProfile", "CGetPersonas", "CGetGuildChats", "CCreateGuild", "CNothing"})
            if (APIConfig::Find(request)) names += std::string(request) + " ";
        return names;
    };
    EXPECT_EQ(found(""), "CGetProfile CGetPersonas CGetGuildChats CCreateGuild ");
    EXPECT_EQ(found("GuildAPIConfig"), "CGetProfile CGetPersonas CCreateGuild ");
    EXPECT_EQ(found("NoGroup"), "CGetProfile CGetPersonas ");
}
