// A boost that would help, before a level that was lost again and again.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/BoostRecommendNoticeView.h"

struct BoostConfig;

class BoostRecommendNoticeController : public WindowOf<BoostRecommendNoticeView> {
public:
    static BoostRecommendNoticeController* Open(const BoostConfig& boost);   // null when the player has gone elsewhere

private:
    void Show(const BoostConfig& boost);
    void OnClickOK(const BoostConfig& boost);
};
