// Sells more of a boost that has run out, for diamonds, in the pause of an event's level. A player who has too few diamonds is shown
// two packs of them, and then returns here.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/NoticeGetPropsView.h"

class LevelCollection;
struct BoostConfig;

class NoticeGetPropsController : public WindowOf<NoticeGetPropsView> {
public:
    static constexpr const char* Path = "Common/NoticeGetProps";
    static NoticeGetPropsController* Open(const BoostConfig& boost, LevelCollection& level, std::function<void()> bought);

private:
    void PrivateAwake() override;
    void SetData(const BoostConfig& boost, LevelCollection& level, std::function<void()> bought);
    void OnBuyButtonClick();

    const BoostConfig* boostConfig = nullptr;
    LevelCollection* level = nullptr;
    std::function<void()> callBack;
};
