#pragma once

#include "platform/PlatformService.h"
#include "platform/UserLogin.h"

// The account that a phone of one maker has by itself. No other machine has it.
class AppleAccess : public PlatformService<AppleAccess>, public IUserLogin {
public:
    virtual bool Supported() { return false; }

    static std::unique_ptr<AppleAccess> Desktop() { return std::make_unique<AppleAccess>(); }
};
