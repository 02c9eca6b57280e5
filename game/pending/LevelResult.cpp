/*
 * Tallies nothing from food, orders, gold, combos, boosts or coins, so the result keeps its values
 * through a level, and OnGameEnd returns false.
 */
#include "game/level/session/LevelResult.h"

void LevelResult::OnPrivideFood(int) {}

void LevelResult::OnOrderFinish(Customer&) {}

void LevelResult::OnCollectGold(Customer&) {}

void LevelResult::OnCombo(int) {}

void LevelResult::OnUseBoost(BoostTypeEnum) {}

void LevelResult::AddCoins(int) {}

bool LevelResult::OnGameEnd() { return false; }

void LevelResult::OnWatchVideo() {}

void LevelResult::SendEvent(bool) {}
