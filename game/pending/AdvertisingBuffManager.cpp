#include "game/services/ads/AdvertisingBuffManager.h"

bool AdvertisingBuffManager::ShouldOpenUI() const { return false; }

void AdvertisingBuffManager::ClearInfo() {}

std::string AdvertisingBuffManager::GetBuffString() const { return {}; }

float AdvertisingBuffManager::GetLevelTime() const { return 0; }

float AdvertisingBuffManager::GetPatienceTime() const { return 0; }

float AdvertisingBuffManager::GetCustomer() const { return 0; }

float AdvertisingBuffManager::GetFoodPrice(int) const { return 0; }

CookTimeBuff AdvertisingBuffManager::GetCookTime(int) const { return {}; }
