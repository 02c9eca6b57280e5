/*
 * Reports that the starter pack cannot open, and TryOpenDialog opens nothing.
 */
#include "game/shop/StarterPackModel.h"

bool StarterPackModel::CheckIfCanOpen(bool) const { return false; }

void StarterPackModel::TryOpenDialog(bool) {}
