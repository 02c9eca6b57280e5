#pragma once

#include "platform/PlatformService.h"
#include "platform/UserLogin.h"

// Sign-in with the account that is built into one maker's phones. The desktop has none.
class AppleAccess : public PlatformService<AppleAccess>, public IUserLogin {
public:
    virtual bool Supported() { return false; }

    static std::unique_ptr<AppleAccess> Desktop() { return std::make_unique<AppleAccess>(); }
};
