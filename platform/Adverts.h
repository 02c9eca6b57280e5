#pragma once

#include "platform/PlatformService.h"

#include <functional>
#include <string>

enum class AdvertKind { Video, BetweenScreens };             // chosen by the player for a reward; shown by the game
enum class AdvertEnd { Watched, ClosedEarly, NeverShown };

// Films of other companies. This machine has none, so a sheet with a countdown stands for them. Videos are always there, since the
// player gets something for them; the others come only when the file "adverts.json" of the player's data folder asks for them:
//
//     {"BetweenScreens": true, "Seconds": 5, "Fails": "load"}      // or "show": each one fails there
class Adverts : public PlatformService<Adverts> {
public:
    virtual bool Ready(AdvertKind kind) = 0;                 // the next one is loaded
    // `ended` comes once, later. `placement` names the place in the game.
    virtual void Show(AdvertKind kind, const std::string& placement, std::function<void(AdvertEnd)> ended) = 0;

    static std::unique_ptr<Adverts> Desktop();
};
