/*
 * Treats every player as not a VIP.
 */
#include "game/services/ads/VIPModel.h"

bool VIPModel::IsVIP() const { return false; }
