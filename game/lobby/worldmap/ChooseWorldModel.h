// All worlds with what has been won in them.
#pragma once

#include "game/lobby/worldmap/WorldProgress.h"

#include <vector>

namespace ChooseWorldModel {

std::vector<WorldProgress> Worlds();                        // in their order, as they are now
bool HasReward();                                           // one of them has something to claim
void GetReward(const WorldProgress& world, int step);       // each step pays only once

}  // namespace ChooseWorldModel
