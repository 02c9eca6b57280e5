/*
 * ForceBackToCheckPoint ignores its argument and moves the player nowhere.
 */
#include "game/activity/challenge/no_die/NoDieChallengeActivityModel.h"

void NoDieChallengeActivityModel::ForceBackToCheckPoint(int) {}
