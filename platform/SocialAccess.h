#pragma once

#include "platform/PlatformService.h"
#include "platform/UserLogin.h"

#include <utility>

// The player's account of the social network, as the phone's own sign-in holds it.
//
// On the desktop the accounts stand in the file "social.json" of the player's data folder, the same that the stand-in server
// reads with --accounts: [{"id":"1001","name":"Anna","email":"","token":"dev-1001","friends":["1002"]}]. Those without a token
// are somebody's friends, and nobody can sign in as them. Who has no such file when the game starts has no such network. What it is
// told becomes lines of the file "social.log", when that is there.
class SocialAccess : public PlatformService<SocialAccess>, public IUserLogin {
public:
    virtual bool Supported() const { return true; }   // false: there is nothing to sign in with
    virtual bool TokenActive() = 0;
    virtual bool DataAccessExpired() = 0;
    // Asks the player again and renews the access; `done` comes later, whatever the answer was.
    virtual void Reauthorize(std::function<void()> done) = 0;

    // One question to the network's data, "me/friends?fields=id,name". Answered once and later: `error` is empty when all went
    // well, and `text` is what came, if anything.
    using GraphAnswer = std::function<void(const std::string& error, const std::string& text)>;
    using Form = std::vector<std::pair<std::string, std::string>>;             // is posted, unless it is empty
    virtual void AskGraph(const std::string& path, const Form& form, GraphAnswer answer);

    // What the network may know of the player's visits: "AdImpression", with the kind of the advert.
    virtual void TrackEvent(const std::string& /*event*/, const std::string& /*adType*/) {}

    // Dialogs of the network, which nobody waits for.
    virtual void ShareLink(const std::string& /*url*/, const std::string& /*title*/, const std::string& /*text*/, const std::string& /*picture*/) {}
    virtual void InviteFriends(const std::string& /*message*/) {}

    static std::unique_ptr<SocialAccess> Desktop();
};
