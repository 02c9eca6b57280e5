#pragma once

#include "platform/PlatformService.h"

#include <string>

// Another company's analytics, beside the game's own. On the desktop it is there when the file "analytics.log" of the player's data
// folder is, and each event becomes a line of that.
class Analytics : public PlatformService<Analytics> {
public:
    virtual bool Ready() = 0;                                // what happens before that it never hears of
    virtual void SetUser(const std::string&) {}              // who plays
    virtual void TrackEvent(const std::string& event, const std::string& value) = 0;

    static std::unique_ptr<Analytics> Desktop();
};
