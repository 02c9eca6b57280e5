#include "game/services/ads/AdLogicManager.h"

bool AdLogicManager::ShouldShowRV(RewardedVideoPositionEnum, bool) const { return false; }

bool AdLogicManager::TryShowRewardedVideo(RewardedVideoPositionEnum, std::function<void(bool)>) { return false; }

bool AdLogicManager::ShouldShowInterstitial(InterstitialEnumeration, bool) const { return false; }

bool AdLogicManager::TryShowInterstitial(InterstitialEnumeration) { return false; }

void AdLogicManager::RecordBackgroundTime() {}
