#include "game/ui/windows/WaitingController.h"

#include "engine/core/Clock.h"

WINDOW(WaitingController, "Common/Waiting")

void WaitingController::PrivateAwake() {
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    OriginAlpha = view.ShadeImage->Tint().a;
}

void WaitingController::Leave() {
    auto leave = std::exchange(left, {});
    CloseWindowWithinUIMgr(false);
    if (leave) leave();
}

void WaitingController::GoWith(Object& waiting, std::function<void()> whenLeft) {
    whose = waiting;
    left = std::move(whenLeft);
}

void WaitingController::Wait(float timeOut, float delay) {
    Tick = 0;
    whose.reset();
    left = {};
    TimeOut = timeOut;
    Delay = delay;
    Show(delay <= 0);
}

void WaitingController::Step() {
    float seconds = Clock::Instance().RealDelta();
    Tick += seconds;
    if (Tick >= TimeOut || (whose && !*whose)) return Leave();
    Show(Tick >= Delay);
    view.SpinnerTransform->SetRotation(view.SpinnerTransform->Rotation() - 200 * seconds);
}

void WaitingController::Show(bool seen) {
    view.ShadeImage->SetAlpha(seen ? OriginAlpha : 0);
    view.SpinnerTransform->SetActive(seen);
}
