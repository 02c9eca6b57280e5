#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>

// The push service, which knows this installation by a token. The desktop has it if the file "messaging.token" in the player's data folder
// contains a token, but no messages ever arrive.
class Messaging : public PlatformService<Messaging> {
public:
    virtual void Start(std::function<void(const std::string& token)> known) = 0;   // `known` is called later, and again after changes

    static std::unique_ptr<Messaging> Desktop();
};
