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

    float Tick = 0, TimeOut = 0, Delay = 0;   // seconds of real time, since the game may be paused
    float OriginAlpha = 1;
    std::optional<Ref<Object>> whose;
    std::function<void()> left;               // runs if the window closes by itself
};
