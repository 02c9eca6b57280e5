#pragma once

#include "platform/PlatformService.h"

#include <string>

// Another company's analytics, in addition to the game's own. The desktop has it if the file "analytics.log" exists in the player's data
// folder and PluginsInfoManager allows "FireBase"; each event becomes a line there.
class Analytics : public PlatformService<Analytics> {
public:
    virtual bool Ready() = 0;                                // events before that are lost
    virtual void SetUser(const std::string&) {}              // id of the player
    virtual void TrackEvent(const std::string& event, const std::string& value) = 0;

    static std::unique_ptr<Analytics> Desktop();
};
