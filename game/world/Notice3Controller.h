// Tells in which level something unlocks.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/Notice3View.h"

class Notice3Controller : public WindowOf<Notice3View> {
public:
    static constexpr const char* Path = "Common/Notice3";
    static Notice3Controller* Open(int levelId, const std::string& name);   // `name`: text key of what is locked

private:
    void PrivateAwake() override;
};
