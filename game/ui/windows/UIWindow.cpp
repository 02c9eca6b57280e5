#include "game/ui/windows/UIWindow.h"

#include "engine/draw/Canvas.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Controls.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/UIManager.h"

bool UIWindow::Prepare() {
    if (!Bind()) return false;
    if (Node* close = Owner().FindBelow("CloseButton"))
        if (Button* button = close->Get<Button>()) button->OnClick([this] { Close(); });
    PrivateAwake();
    return true;
}

Node* UIWindow::Panel() const { return Owner().FindBelow("__Panel"); }

bool UIWindow::Pops() const {
    Node* panel = Panel();
    return panel && !Owner().Get<Animator>() && !panel->Get<Animator>();
}

// What lies behind the panel darkens and brightens with it.
static void Shade(Node& window, float from, float to) {
    Node* shade = window.Find("Shade");
    Graphic* dark = shade ? shade->Get<Graphic>() : nullptr;
    if (!dark) return;
    dark->SetAlpha(from);
    Tween::Fade(*dark, to, 0.16f).RealTime();
}

void UIWindow::PopIn() {
    if (!Pops()) return;
    CommonUtils::TweenOpen(*Panel());
    Shade(Owner(), 0, 1);
}

void UIWindow::ShowUI() {
    mIsOpen = true;
    if (std::exchange(closing, false)) Owner().GetOrAdd<CanvasGroup>().Interactable = true;
    Owner().SetActive(true);
}

void UIWindow::HideUI() {
    mIsOpen = false;
    Owner().SetActive(false);
}

void UIWindow::Close() {
    if (closing || !mIsOpen) return;
    closing = true;
    Owner().GetOrAdd<CanvasGroup>().Interactable = false;
    if (!Pops()) return CloseWindowWithinUIMgr();
    CommonUtils::TweenClose(*Panel(), [this] { CloseWindowWithinUIMgr(); }).On(*this);
    Shade(Owner(), 1, 0);
}

void UIWindow::CloseWindowWithinUIMgr(bool destroy) { UIManager::Instance().CloseWindow(mWindowName, destroy); }

static std::unordered_map<std::string, WindowRegistry::Make>& Registered() {
    static auto* all = new std::unordered_map<std::string, WindowRegistry::Make>;
    return *all;
}

WindowRegistry::Entry::Entry(std::initializer_list<const char*> paths, Make make) {
    for (const char* path : paths) {
        if (Registered().emplace(path, make).second) continue;
        fmt::print(stderr, "Two controllers serve {}\n", path);
        std::abort();
    }
}

WindowRegistry::Make WindowRegistry::Find(const std::string& path) {
    auto found = Registered().find(path);
    return found == Registered().end() ? nullptr : found->second;
}
