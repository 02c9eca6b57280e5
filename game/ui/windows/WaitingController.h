// The window of WaitingManager.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/WaitingView.h"

class WaitingController : public WindowOf<WaitingView> {
public:
    void Wait(float timeOut, float delay);
    void GoWith(Object& waiting, std::function<void()> whenLeft);

private:
    void PrivateAwake() override;
    void Step() override;
    void Show(bool seen);
    void Leave();

    float Tick = 0, TimeOut = 0, Delay = 0;   // in real time: the game may stand still meanwhile
    float OriginAlpha = 1;
    std::optional<Ref<Object>> whose;
    std::function<void()> left;               // when nobody waits any more
};
