// The way from the lobby into a level: through the start window, or straight on in the first levels, where there is nothing to
// choose yet.
#pragma once

#include <memory>
#include <string>
#include <vector>

class LevelCollection;
enum class BoostTypeEnum;

class EnterGamePreController {
public:
    static void Play(std::shared_ptr<LevelCollection> level, bool withStartGuide = false, bool retry = false);
    static void Retry(LevelCollection& level);       // the player has just lost it, or given it up: leaves it, and offers it again

    static bool EnsureEnergy();                      // false if there is none for a try; the player is then asked to buy some
    static bool CanRetry(const LevelCollection& level);   // the first levels begin without a window in which to buy some
    // Pays for a try and begins the level. `helperId` as in LevelCollection::mHelperID. Returns false if the player can't pay.
    static bool Begin(LevelCollection& level, std::vector<BoostTypeEnum> boosts, std::string helperId, bool retry = false);
};
