/*
 * Opens no reward window and returns null, whatever the reason passed.
 */
#include "game/services/ads/RewardNWInfinityEnergyController.h"

RewardNWInfinityEnergyController* RewardNWInfinityEnergyController::Open(const ItemChangeReasonArgs&) { return nullptr; }
