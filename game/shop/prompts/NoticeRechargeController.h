// Two packs of diamonds, for who can't pay for a boost in a level.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/NoticeRechargeView.h"

class LevelCollection;
struct BoostConfig;

class NoticeRechargeController : public WindowOf<NoticeRechargeView> {
public:
    static constexpr const char* Path = "Common/NoticeRecharge";
    static NoticeRechargeController* Open(const BoostConfig& boost, LevelCollection& level);

private:
    void SetData(const BoostConfig& boost, LevelCollection& level);
    void OnBuyButtonClick(int shopId);

    std::string levelId, eventLevelId;               // for analytics; the second is the first where there is no event
};
