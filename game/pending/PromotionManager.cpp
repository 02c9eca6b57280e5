/*
 * Requests no promotion config and reports that no promotion popped up.
 */
#include "game/services/ads/PromotionManager.h"

void PromotionManager::RequestPromotionConfig() {}

bool PromotionManager::TryPopPromotion(bool) { return false; }
