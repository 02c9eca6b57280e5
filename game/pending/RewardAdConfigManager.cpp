/*
 * Finds no user class config, so both lookups return null and need a check before use.
 */
#include "game/services/ads/RewardAdConfigManager.h"

const UserClassConfig* RewardAdConfigManager::GetUserClassConfig(int) { return nullptr; }

const UserClassConfig* RewardAdConfigManager::GetNextUserClassConfigByid(int) { return nullptr; }
