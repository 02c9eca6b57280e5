#pragma once

#include "engine/core/Signal.h"
#include "platform/PlatformService.h"

#include <functional>
#include <map>
#include <string>

enum class AdvertKind { Video, BetweenScreens, Offers };     // chosen by the player for a reward; shown by the game; a wall of tasks
enum class AdvertEnd { Watched, ClosedEarly, NeverShown };
struct AdvertSource {
    std::string network;                                     // empty: there is only this machine
    float ecpm = 0;                                          // what it pays at least
};

// Films of other companies. This machine has none, so a sheet with a countdown stands for them. Videos are always there, since the
// player gets something for them; the others come only when the file "adverts.json" of the player's data folder asks for them:
//
//     {"BetweenScreens": true, "Offers": true, "Seconds": 5, "Fails": "load"}      // or "show": each one fails there
//
// Of several networks the one plays that pays most, then that with the highest weight; one with weight 0 is not asked, and a heavy
// one not on a weak machine:
//
//     {"Networks": [{"Name": "North", "Weight": 3, "Ecpm": 2.5, "Fails": "load"}, {"Name": "South", "Weight": 1, "Heavy": true}]}
class Adverts : public PlatformService<Adverts> {
public:
    virtual bool Ready(AdvertKind kind) = 0;                 // the next one is loaded
    virtual AdvertSource Source(AdvertKind /*kind*/) { return {}; }   // whose it is
    // `ended` comes once, later. `placement` names the place in the game.
    virtual void Show(AdvertKind kind, const std::string& placement, std::function<void(AdvertEnd)> ended) = 0;
    // From afar; they hold from the next start on. Those without one that is above 0 change nothing.
    virtual void SetWeights(AdvertKind /*kind*/, const std::map<std::string, int>& /*byNetwork*/) {}

    // What the player has earned with offers: by which network, and how much.
    Signal<const std::string&, int> Credited;

    static std::unique_ptr<Adverts> Desktop();
};
