/*
 * Refuses both adding and spending, unlike EnergyModel, whose CostEnergy succeeds.
 */
#include "game/activity/challenge/no_die/NoDieChallengeEnergyModel.h"

bool NoDieChallengeEnergyModel::AddEnergy(int, const ItemChangeReasonArgs&) { return false; }

bool NoDieChallengeEnergyModel::CostEnergy(int, const ItemChangeReasonArgs&) { return false; }
