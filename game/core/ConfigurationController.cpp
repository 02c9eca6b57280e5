#include "game/core/ConfigurationController.h"

#include "engine/core/Log.h"
#include "engine/data/Assets.h"

#include <cstdlib>

COLUMNS(ConfigurationController, version, API_Config_Class_Name, API_Server_URL_Release, API_Server_URL_Beta, API_Server_Timeout_Release,
        API_Server_Timeout_Beta, Socket_IO_Enabled, Res_Server_URL_Release, Res_Server_URL_Beta, UPDATE_URL, PrivacyPolicyURL,
        kUserPermissionLoginToken, kUserPermissionBasicInfo, kUserPermissionPublish, kUserPermissionFriendList)

void ConfigurationController::Created() {
    std::string path = "Settings/ConfigurationController", problem = "is missing";
    AssetRef asset = Assets::Instance().Find(path, AssetKind::Text);
    std::optional<JsonDocument> settings = asset ? JsonDocument::Parse(asset->First(), &problem) : std::nullopt;
    ReadContext context;
    if (!settings) Log::Error("{}: {}", path, problem);
    else if (!ReadColumns(Columns(), this, settings->Root(), context)) Log::Error("{}: {}", path, context.problem);

    const char* server = std::getenv("ORLENTA_SERVER");
    const char* shared = std::getenv("ORLENTA_SERVER_SECRET");
    if (shared) secret = shared;
    if (server) UseServer(server, secret);
}

void ConfigurationController::UseServer(const std::string& address, std::string itsSecret) {
    API_Server_URL_Release = API_Server_URL_Beta = address;
    Res_Server_URL_Release = Res_Server_URL_Beta = address + "/";
    secret = std::move(itsSecret);
}
