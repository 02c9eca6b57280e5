/*
 * Loads the settings and lets environment variables override them. UseServer then points requests,
 * downloads and pages at one address.
 */
#include "game/core/ConfigurationController.h"

#include "game/core/SettingsAsset.h"

#include <cstdlib>

COLUMNS(ConfigurationController, version, API_Config_Class_Name, API_Server_URL_Release, API_Server_URL_Beta,
        API_Server_Timeout_Release, API_Server_Timeout_Beta, Socket_IO_Enabled, Res_Server_URL_Release, Res_Server_URL_Beta,
        UPDATE_URL, PrivacyPolicyURL, SocialPageURL, StorePageURL, kUserPermissionLoginToken, kUserPermissionBasicInfo,
        kUserPermissionPublish, kUserPermissionFriendList, iOSAddPushNotification, iOSAddSignInWithApple, AESToolPath,
        DebugBuildAppBundle, ReleaseBuildAppBundle)

void ConfigurationController::Created() {
    // The settings come first, or they would overwrite what the variables set. A variable that
    // isn't set changes nothing.
    ReadSettings("Settings/ConfigurationController", Columns(), this);

    const char* server = std::getenv("ORLENTA_SERVER");
    const char* shared = std::getenv("ORLENTA_SERVER_SECRET");
    const char* key = std::getenv("ORLENTA_AES_KEY");
    if (shared) secret = shared;
    if (key) AesKey = key;
    // UseServer replaces the secret too, so it is handed the current one, which must have been
    // read by now.
    if (server) UseServer(server, secret);
}

void ConfigurationController::UseServer(const std::string& address, std::string itsSecret) {
    API_Server_URL_Release = API_Server_URL_Beta = address;
    Res_Server_URL_Release = Res_Server_URL_Beta = address + "/";
    secret = std::move(itsSecret);
    if (address.empty()) return;   // without a server the pages keep their own addresses
    PrivacyPolicyURL = address + "/privacy";
    UPDATE_URL = address + "/update";
    SocialPageURL = address + "/page";
    StorePageURL = address + "/rate";
}
