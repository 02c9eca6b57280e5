/*
 * Counts no smiles: both totals stay 0, and AddSmile reports failure.
 */
#include "game/level/roles/SmileModel.h"

int SmileModel::SmileNumber() const { return 0; }

int64_t SmileModel::GetAllSmileNumber() const { return 0; }

bool SmileModel::AddSmile(int) { return false; }
