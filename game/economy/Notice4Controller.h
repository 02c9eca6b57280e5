// Shows one reward that the player has just received. OK lets it fly to its place.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/Notice4View.h"

class Notice4Controller : public WindowOf<Notice4View> {
public:
    static constexpr const char* Path = "Common/Notice4";
    static Notice4Controller* Open(int reward, int count, const std::string& title);

private:
    void PrivateAwake() override;
    void SetData(int reward, int count, const std::string& title);

    int shownId = 0, shownCount = 0;
};
