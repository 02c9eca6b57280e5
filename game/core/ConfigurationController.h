// Where the servers are and which kind of build this is: the text "Settings/ConfigurationController".
//
// Secrets belong to the deployment, not to the repository. Environment variables hold them: ORLENTA_SERVER_SECRET is shared with
// the server (no request is sent without it), ORLENTA_AES_KEY is the key of AESUtils. ORLENTA_SERVER may name another server.
#pragma once

#include "engine/core/Manager.h"

#include <string>

enum class VersionStatus { RELEASE, DEBUG, LOCAL };

class ConfigurationController : public Manager<ConfigurationController> {
public:
    // All builds but a release use the Beta values.
    const std::string& APIServerURL() const { return IsRelease() ? API_Server_URL_Release : API_Server_URL_Beta; }
    const std::string& APIServerSecret() const { return secret; }
    int APIServerTimeout() const { return IsRelease() ? API_Server_Timeout_Release : API_Server_Timeout_Beta; }   // seconds
    const std::string& ResServerURL() const { return IsRelease() ? Res_Server_URL_Release : Res_Server_URL_Beta; }
    const std::string& APIConfigClassName() const { return API_Config_Class_Name; }
    bool SocketIOEnabled() const { return Socket_IO_Enabled; }
    bool BuildAppBundle() const { return IsRelease() ? ReleaseBuildAppBundle : DebugBuildAppBundle; }
    bool IsRelease() const { return version == VersionStatus::RELEASE; }

    // One server for requests, downloads and pages, at an address like "http://127.0.0.1:8123".
    void UseServer(const std::string& address, std::string secret);

    VersionStatus version = VersionStatus::RELEASE;
    std::string API_Config_Class_Name;        // of the routes that belong to groups, use only this group's; empty: all
    bool Socket_IO_Enabled = false;
    std::string UPDATE_URL, PrivacyPolicyURL;
    std::string SocialPageURL, StorePageURL;  // where players follow and rate the game; if empty, they aren't asked to
    std::string AesKey;                       // 16, 24 or 32 bytes; empty if the variable isn't set

    // What a sign-in asks the social network for.
    bool kUserPermissionLoginToken = true;
    bool kUserPermissionBasicInfo = true;
    bool kUserPermissionPublish = false;
    bool kUserPermissionFriendList = true;

    // For packaging the game for phones.
    bool iOSAddPushNotification = false, iOSAddSignInWithApple = false;
    bool DebugBuildAppBundle = false, ReleaseBuildAppBundle = false;
    std::string AESToolPath;

    ColumnList Columns() const override;

private:
    void Created() override;

    std::string API_Server_URL_Release, API_Server_URL_Beta;
    int API_Server_Timeout_Release = 15, API_Server_Timeout_Beta = 15;
    std::string Res_Server_URL_Release, Res_Server_URL_Beta;
    std::string secret;
};
