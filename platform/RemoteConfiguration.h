#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>

// Values that the makers of the game change from afar. On the desktop they stand in the file "remote.json" of the player's data
// folder, {"group": "B", "game": {"file": "game.json"}}; who has none when the game starts has no such service.
class RemoteConfiguration : public PlatformService<RemoteConfiguration> {
public:
    virtual bool Ready() = 0;                                 // without it no value is answered and nothing fetched
    virtual std::string Text(const std::string& key) = 0;     // empty when there is none
    bool IsTrue(const std::string& key);                      // "true", "1", "yes" or "on"

    // Gets new values unless the last ones are younger than `seconds`. In a later frame `done` hears what went wrong, or nothing;
    // from then on they are answered.
    virtual void Fetch(float seconds, std::function<void(const std::string& fault)> done);
    virtual int Revision() { return 0; }                      // another one each time that a value has changed

    static std::unique_ptr<RemoteConfiguration> Desktop();
};
