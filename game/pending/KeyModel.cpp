/*
 * Holds no keys: both counts are 0, and adding or spending reports failure, even for an amount of
 * 0.
 */
#include "game/economy/KeyModel.h"

int KeyModel::KeyCount() const { return 0; }

int KeyModel::TotalKeyCount() const { return 0; }

bool KeyModel::AddKey(int, const ItemChangeReasonArgs&) { return false; }

bool KeyModel::CostKey(int, const ItemChangeReasonArgs&) { return false; }
