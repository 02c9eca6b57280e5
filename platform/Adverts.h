#pragma once

#include "engine/core/Signal.h"
#include "platform/PlatformService.h"

#include <functional>
#include <map>
#include <string>

enum class AdvertKind {
    Video,                                                   // the player chooses to watch it, for a reward
    BetweenScreens,                                          // shown by the game
    Offers,                                                  // a list of tasks that bring rewards
};
enum class AdvertEnd { Watched, ClosedEarly, NeverShown };
struct AdvertSource {
    std::string network;                                     // empty if no networks are set up, or none has an advert loaded
    float ecpm = 0;                                          // the least it pays for 1000 views
};

// Adverts of other companies. The desktop has none and shows a sheet with a countdown instead. Videos are always turned on, since the
// player gets something for them; the other kinds only if the file "adverts.json" in the player's data folder turns them on:
//
//     {"BetweenScreens": true, "Offers": true, "Seconds": 5, "Fails": "load"}      // none can be loaded; "show": none can be shown
//
// Of several networks that have an advert loaded, the one that pays most is used, then the one with the highest weight. Those with weight 0
// are never used, "Heavy" ones not on a weak machine:
//
//     {"Networks": [{"Name": "North", "Weight": 3, "Ecpm": 2.5, "Fails": "load"}, {"Name": "South", "Weight": 1, "Heavy": true}]}
class Adverts : public PlatformService<Adverts> {
public:
    virtual bool Ready(AdvertKind kind) = 0;                 // an advert is loaded
    virtual AdvertSource Source(AdvertKind /*kind*/) { return {}; }   // the network that the next one comes from
    // `ended` is called once, later. `placement` names the place in the game where the advert is shown.
    virtual void Show(AdvertKind kind, const std::string& placement, std::function<void(AdvertEnd)> ended) = 0;
    // Weights from the remote configuration, used from the next start on. Ignored if none is above 0.
    virtual void SetWeights(AdvertKind /*kind*/, const std::map<std::string, int>& /*byNetwork*/) {}

    // The player has earned something with an offer: the network, and the amount.
    Signal<const std::string&, int> Credited;

    static std::unique_ptr<Adverts> Desktop();
};
