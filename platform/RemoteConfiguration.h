#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>

// Values that the game's makers can change remotely. On the desktop they are in the file "remote.json" in the player's data folder,
// {"group": "B", "game": {"file": "game.json"}}. If it doesn't exist when the game starts, there is no such service.
class RemoteConfiguration : public PlatformService<RemoteConfiguration> {
public:
    virtual bool Ready() = 0;                                 // if false, there are no values and nothing is fetched
    virtual std::string Text(const std::string& key) = 0;     // empty if there is no such value
    bool IsTrue(const std::string& key);                      // "true", "1", "yes" or "on"

    // Fetches new values unless the last ones are less than `maxAge` seconds old. In a later frame `done` gets the error, or an empty text;
    // from then on the new values are used.
    virtual void Fetch(float maxAge, std::function<void(const std::string& fault)> done);
    virtual int Revision() { return 0; }                      // changes whenever a value has changed

    static std::unique_ptr<RemoteConfiguration> Desktop();
};
