/*
 * Refresh has no effect, so the model's state stays as it was.
 */
#include "game/level/windows/LevelStartModel.h"

void LevelStartModel::Refresh() {}
