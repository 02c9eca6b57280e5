#include "game/core/ConfigurationController.h"

#include "tests/Fixture.h"
#include "tests/game/config/GameTables.h"

#include <cstdlib>

struct ConfigurationControllerTest : Fixture {
    ConfigurationController& Read(const std::string& text) {
        PutTexts({{"Settings/ConfigurationController", text}});
        return ConfigurationController::Instance();
    }
};

TEST_F(ConfigurationControllerTest, ABuildIsAReleaseByDefault) {
    auto& settings = Read(R"({"API_Server_URL_Release":"r","API_Server_URL_Beta":"b","API_Server_Timeout_Beta":20})");
    EXPECT_EQ(settings.APIServerURL(), "r");
    EXPECT_EQ(settings.APIServerTimeout(), 15);
    EXPECT_EQ(settings.APIServerSecret(), "");
    settings.version = VersionStatus::LOCAL;
    EXPECT_EQ(settings.APIServerURL(), "b");
    EXPECT_EQ(settings.APIServerTimeout(), 20);
}

TEST_F(ConfigurationControllerTest, TheDeploymentNamesTheServer) {
    setenv("ORLENTA_SERVER", "http://127.0.0.1:1", 1);
    setenv("ORLENTA_SERVER_SECRET", "drawn at the start", 1);
    auto& settings = Read(R"({"version":1,"API_Server_URL_Beta":"b"})");
    unsetenv("ORLENTA_SERVER");
    unsetenv("ORLENTA_SERVER_SECRET");
    EXPECT_EQ(settings.APIServerURL(), "http://127.0.0.1:1");
    EXPECT_EQ(settings.ResServerURL(), "http://127.0.0.1:1/");
    EXPECT_EQ(settings.PrivacyPolicyURL, "http://127.0.0.1:1/privacy");
    EXPECT_EQ(settings.APIServerSecret(), "drawn at the start");
}

TEST_F(ConfigurationControllerTest, TheGameShipsAsARelease) {
    auto& settings = ConfigurationController::Instance();
    EXPECT_TRUE(settings.IsRelease());
    EXPECT_NE(settings.APIServerURL(), "");
    EXPECT_NE(settings.PrivacyPolicyURL, "");
}
