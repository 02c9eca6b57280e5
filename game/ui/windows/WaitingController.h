// The window of WaitingManager.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/WaitingView.h"

class WaitingController : public WindowOf<WaitingView> {
public:
    void Wait(float timeOut, float delay);
    void CloseWith(Object& other, std::function<void()> whenExpired);

private:
    void PrivateAwake() override;
    void Step() override;
    void Show();
    void Expire();

    float tick = 0, timeLimit = 0, showDelay = 0;   // seconds of real time, since the game may be paused
    float originAlpha = 1;
    std::optional<Ref<Object>> owner;
    std::function<void()> expired;            // runs if the window closes by itself
};
