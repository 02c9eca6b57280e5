#include "game/social/DeepLinkModel.h"

void DeepLinkModel::TryClaimCoupon() {}
