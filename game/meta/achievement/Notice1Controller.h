// Tells of a goal that was reached: its star, and how far it is. Each is told once.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/Notice1View.h"

struct AchievementConfig;

class Notice1Controller : public WindowOf<Notice1View> {
public:
    static constexpr const char* Path = "Common/Notice1";
    static Notice1Controller* Open();                // null when there is nothing to tell

private:
    void PrivateAwake() override;
    void Init(const AchievementConfig& reached);
};
