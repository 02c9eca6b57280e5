#include "game/ui/windows/WaitingManager.h"

#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WaitingController.h"

// Fixed, so not in the stack of windows: none of them closes if a new wait begins while they cover the overlay.
void WaitingManager::OpenWindow(float timeOut, float delayTime) {
    UIManager::Instance().OpenWindow<WaitingController>("Common/Waiting", UIWindowType::Fixed,
                                                        [&](WaitingController& window) { window.Wait(timeOut, delayTime); });
}

void WaitingManager::OpenWindow(float timeOut, float delayTime, Object& owner, std::function<void()> expired) {
    OpenWindow(timeOut, delayTime);
    if (auto* window = UIManager::Instance().GetUIWindow<WaitingController>("Common/Waiting")) window->CloseWith(owner, std::move(expired));
}

void WaitingManager::CloseWindow() {
    if (IsOpening()) UIManager::Instance().CloseWindow("Common/Waiting", false);
}

bool WaitingManager::IsOpening() const {
    UIWindow* window = UIManager::Instance().GetUIWindow("Common/Waiting");
    return window && window->IsOpen();
}
