#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>

// The phone's advertising id, if the player allows its use. The desktop has none.
class AdvertisingId : public PlatformService<AdvertisingId> {
public:
    virtual void Request(std::function<void(const std::string& id)> answer) = 0;   // answers later; `id` is empty if there is none

    static std::unique_ptr<AdvertisingId> Desktop();
};
