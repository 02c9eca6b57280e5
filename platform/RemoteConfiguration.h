#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>

// Values that the makers of the game change from afar.
class RemoteConfiguration : public PlatformService<RemoteConfiguration> {
public:
    virtual bool Ready() = 0;                                 // without it no value is answered and nothing fetched
    virtual std::string Text(const std::string& key) = 0;     // empty when there is none

    static std::unique_ptr<RemoteConfiguration> Desktop();
};
