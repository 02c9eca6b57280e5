// Announces that a goal was reached, with its stars and progress. This happens once for each star.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/Notice1View.h"

struct AchievementConfig;

class Notice1Controller : public WindowOf<Notice1View> {
public:
    static constexpr const char* Path = "Common/Notice1";
    static Notice1Controller* Open();                // null if there is nothing to announce

private:
    void PrivateAwake() override;
    void Init(const AchievementConfig& reached);
};
