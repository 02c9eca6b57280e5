#include "game/social/DeepLinkModel.h"

void DeepLinkModel::OnWorking(const DeepLinkEvent&) {}

void DeepLinkModel::TryClaimCoupon() {}
