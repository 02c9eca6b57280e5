#pragma once

#include "platform/PlatformService.h"

#include <functional>

// The player's access to the social network, as the phone's own sign-in holds it. On the desktop nobody is signed in.
class SocialAccess : public PlatformService<SocialAccess> {
public:
    virtual bool TokenActive() = 0;
    virtual bool DataAccessExpired() = 0;
    // Asks the player again and renews the access; `done` comes later, whatever the answer was.
    virtual void Reauthorize(std::function<void()> done) = 0;

    static std::unique_ptr<SocialAccess> Desktop();
};
