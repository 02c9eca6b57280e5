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
    // Pays the energy, and the level begins. `helperId` as in LevelCollection::mHelperID.
    static void Begin(LevelCollection& level, std::vector<BoostTypeEnum> boosts, std::string helperId);
};
