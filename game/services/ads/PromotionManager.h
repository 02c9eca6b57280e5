// Shows other games of ours.
#pragma once

#include "engine/core/Manager.h"

class PromotionManager : public Manager<PromotionManager> {
public:
    void RequestPromotionConfig();
    bool TryPopPromotion(bool ignoreCD);                     // false when there is none to show
};
