/*
 * Answers false to both questions, so the activity counts as closed.
 */
#include "game/activity/XmasBellActivityModel.h"

bool XmasBellActivityModel::IsActivityOpened() const { return false; }

bool XmasBellActivityModel::IsActivityInReward() const { return false; }
