#pragma once

#include "platform/PlatformService.h"
#include "platform/UserLogin.h"

#include <utility>

// The player's account in the social network, through the phone's own sign-in.
//
// On the desktop the accounts are in the file "social.json" in the player's data folder, which the stand-in server also reads
// (--accounts): [{"id":"1001","name":"Anna","email":"","token":"dev-1001","friends":["1002"]}]. An account without a token can only be a
// friend; nobody can sign in with it. If the file doesn't exist when the game starts, or PluginsInfoManager doesn't allow "FaceBook",
// there is no social network. Tracked events are added to the file "social.log", if that exists.
class SocialAccess : public PlatformService<SocialAccess>, public IUserLogin {
public:
    virtual bool Supported() const { return true; }   // false: there is no sign-in
    virtual bool TokenActive() = 0;
    virtual bool DataAccessExpired() = 0;
    // Asks the player again to renew the access. `done` is called later, whatever the answer.
    virtual void Reauthorize(std::function<void()> done) = 0;

    // Answer to a request for the network's data, "me/friends?fields=id,name". Called once, later. `error` is empty on
    // success; `text` is the reply, if there is one.
    using GraphAnswer = std::function<void(const std::string& error, const std::string& text)>;
    using Form = std::vector<std::pair<std::string, std::string>>;             // sent with POST unless empty
    virtual void AskGraph(const std::string& path, const Form& form, GraphAnswer answer);

    // Tells the network about the player's visit: "AdImpression", with the kind of advert.
    virtual void TrackEvent(const std::string& /*event*/, const std::string& /*adType*/) {}

    // Dialogs of the network. They give no result.
    virtual void ShareLink(const std::string& /*url*/, const std::string& /*title*/, const std::string& /*text*/, const std::string& /*picture*/) {}
    virtual void InviteFriends(const std::string& /*message*/) {}

    static std::unique_ptr<SocialAccess> Desktop();
};
