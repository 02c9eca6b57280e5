#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>

// The id by which advertisers know this phone, if the player lets them. The desktop has none.
class AdvertisingId : public PlatformService<AdvertisingId> {
public:
    virtual void Request(std::function<void(const std::string& id)> answer) = 0;   // later; empty when there is none

    static std::unique_ptr<AdvertisingId> Desktop();
};
