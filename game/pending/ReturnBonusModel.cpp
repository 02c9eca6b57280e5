/*
 * CheckReturnBonus grants nothing and opens nothing.
 */
#include "game/meta/bonus/ReturnBonusModel.h"

void ReturnBonusModel::CheckReturnBonus() {}
