/*
 * Gives Endless as the resource folder and an empty atlas path, and charges nothing for a play.
 */
#include "game/activity/challenge/endless/EndlessActivityModel.h"

std::string EndlessActivityModel::GetResFolder() const { return "Endless"; }

std::string EndlessActivityModel::GetAtlasPath() const { return {}; }

void EndlessActivityModel::PlayGameConsumption() {}
