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
    static void Play(std::shared_ptr<LevelCollection> level, bool withStartGuide = false);

    // Whether there is energy for a try. If not, the player is asked to buy some.
    static bool HasEnergy();
    static bool PayEnergy(LevelCollection& level);   // for one try; false: there is none
    static void GiveEnergyBack(LevelCollection& level);   // that was won
    // Pays for it, and the level begins. `helperId` as in LevelCollection::mHelperID. False: the player cannot pay.
    static bool Begin(LevelCollection& level, std::vector<BoostTypeEnum> boosts, std::string helperId);
};
