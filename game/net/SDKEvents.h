// What the services below the game report on the EventManager.
#pragma once

#include "game/net/AppUpdateResult.h"
#include "game/net/Profile.h"

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

// -- Session
struct LoginEvent {};
struct PlayerChangedEvent {};                       // the player has another id on the server now; forget what it sent before
struct AccountLoginOtherDeviceEvent {};             // the account was taken over on another device
struct ReauthFacebookAccessTokenConfirmEvent {};
struct ReauthFacebookAccessTokenPopEvent {};
struct ReauthFacebookAccessTokenSuccessEvent {};
struct ReauthFacebookAccessTokenFailureEvent {};
struct ReauthFacebookDataAccessPopEvent {};
struct ReauthFacebookDataAccessSuccessEvent {};
struct ReauthFacebookDataAccessFailureEvent {};

// -- Save
struct ProfileCreatedEvent {};
struct ProfileFetchedEvent {};
struct ProfileConflictEvent {
    ::Profile ServerProfile;
    mutable bool Handled = false;                   // set by the handler that deals with it; until then the event is raised again
};
struct ProfileReplacedEvent {
    bool clear = false;                             // the new save belongs to no player
};
struct ProfileResolvedEvent {
    bool server = false;                            // the server's save won
};

// -- Network
struct SocketIOConnected {};
struct SocketIODisconnected {};
struct SocketIOError {};
struct ConnectResServerSuccessEvent {};
struct ConnectResServerFailEvent {
    std::string Error;
};
struct DeepLinkEvent {
    using Values = std::vector<std::pair<std::string, std::string>>;

    DeepLinkEvent() = default;
    explicit DeepLinkEvent(Values values);

    std::string route, title, content;
    Values rawData;                                 // all values of the link, in their order
};

// -- Application and downloads
enum class CheckUpdateEventType {
    CHECK_UPDATE_EVENT_TYPE_START,
    CHECK_UPDATE_EVENT_TYPE_FINISH,
    CHECK_UPDATE_EVENT_TYPE_FAILURE,
};
struct CheckUpdateEvent {
    CheckUpdateEventType checkUpdateEventType = CheckUpdateEventType::CHECK_UPDATE_EVENT_TYPE_START;
    AppUpdateResult updateResult = AppUpdateResult::Newest;
    std::string error;
};
struct DownloadFileEvent {
    std::string name, stage;                        // "finish", "failure", "DiskFullException", "IOException"
    int bytesDownloaded = 0;
};
struct DiskFullEvent {};
struct AssetCheckClearEvent {};                     // the resource check is about to unload everything
struct ConfirmWindowEvent {
    std::string message;
};

// -- Adverts and attribution
struct AdsCloseEvent {};
struct AdsLoadFailEvent {};
struct AdsOnCurrencySpend {
    AdsOnCurrencySpend(std::string name, int cut);

    std::string name;
    int cut = 0;
};
struct AdjustIdUpdatedEvent {};
struct FirebaseInstanceIdReceived {
    std::string FirebaseInstanceId;
};
