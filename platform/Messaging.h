#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>

// The service that brings messages to this installation, which it knows by a token. On the desktop there is one when the file
// "messaging.token" of the player's data folder holds such a token, and it brings nothing.
class Messaging : public PlatformService<Messaging> {
public:
    virtual void Start(std::function<void(const std::string& token)> known) = 0;   // told later, and again when it changes

    static std::unique_ptr<Messaging> Desktop();
};
