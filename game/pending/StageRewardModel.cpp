/*
 * Init1 ignores both numbers and sets up no stage reward.
 */
#include "game/lobby/StageRewardModel.h"

void StageRewardModel::Init1(int, int) {}
