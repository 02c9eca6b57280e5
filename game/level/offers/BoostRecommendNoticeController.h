// Offers a boost that would help, before the next try at a level that the player keeps losing.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/BoostRecommendNoticeView.h"

struct BoostConfig;

class BoostRecommendNoticeController : public WindowOf<BoostRecommendNoticeView> {
public:
    static BoostRecommendNoticeController* Open(const BoostConfig& boost);   // null if the player has left the level's start window

private:
    void Show(const BoostConfig& boost);
    void OnClickOK(const BoostConfig& boost);
};
