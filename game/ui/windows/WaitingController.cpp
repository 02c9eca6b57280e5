#include "game/ui/windows/WaitingController.h"

#include "engine/core/Clock.h"

WINDOW(WaitingController, "Common/Waiting")

void WaitingController::PrivateAwake() {
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    OriginAlpha = view.ShadeImage->Tint().a;
}

void WaitingController::Expire() {
    auto action = std::exchange(expired, {});
    CloseWindowWithinUIMgr(false);
    if (action) action();
}

void WaitingController::CloseWith(Object& other, std::function<void()> whenExpired) {
    owner = other;
    expired = std::move(whenExpired);
}

void WaitingController::Wait(float timeOut, float delay) {
    Tick = 0;
    owner.reset();
    expired = {};
    TimeOut = timeOut;
    Delay = delay;
    Show(delay <= 0);
}

void WaitingController::Step() {
    float seconds = Clock::Instance().RealDelta();
    Tick += seconds;
    if (Tick >= TimeOut || (owner && !*owner)) return Expire();
    Show(Tick >= Delay);
    view.SpinnerTransform->SetRotation(view.SpinnerTransform->Rotation() - 200 * seconds);
}

void WaitingController::Show(bool seen) {
    view.ShadeImage->SetAlpha(seen ? OriginAlpha : 0);
    view.SpinnerTransform->SetActive(seen);
}
