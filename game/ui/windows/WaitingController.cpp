#include "game/ui/windows/WaitingController.h"

#include "engine/core/Clock.h"
#include "engine/draw/Canvas.h"

WINDOW(WaitingController, "Common/Waiting")

void WaitingController::PrivateAwake() {
    isPlayDefaultOpenAudio = isPlayDefaultCloseAudio = false;
    originAlpha = view.ShadeImage->Tint().a;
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
    tick = 0;
    owner.reset();
    expired = {};
    timeLimit = timeOut;
    showDelay = delay;
    Show();
}

void WaitingController::Step() {
    float seconds = Clock::Instance().RealDelta();
    tick += seconds;
    if (tick >= timeLimit || (owner && !*owner)) return Expire();
    Show();
    view.SpinnerTransform->SetRotation(view.SpinnerTransform->Rotation() - 200 * seconds);
}

// Both come softly, so that nothing flashes up when the answer comes soon.
void WaitingController::Show() {
    float part = std::clamp((tick - showDelay) / 0.3f, 0.0f, 1.0f);
    view.ShadeImage->SetAlpha(originAlpha * part);
    view.SpinnerTransform->SetActive(part > 0);
    view.SpinnerTransform->GetOrAdd<CanvasGroup>().Alpha = part;
}
