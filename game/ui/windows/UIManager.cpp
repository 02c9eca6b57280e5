/*
 * Keeps windows by path in memoryWindows, hidden ones included, and those that are not Fixed also
 * in stackWindows. Open finds or creates a window, puts it in front, shows it and lets the caller
 * fill it. Close and CloseAllWindows share End, which lets the window react, then hides or
 * destroys it. Callbacks on the way may open and close windows themselves, so the code holds Refs
 * and tests them again after such calls.
 */
#include "game/ui/windows/UIManager.h"

#include "engine/core/CrashReports.h"
#include "engine/core/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/sound/Sound.h"
#include "game/core/DelayUtils.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/ConflictDialogManager.h"
#include "game/ui/windows/UIRoot.h"

UIWindow* UIManager::Find(const std::string& path) const {
    const Ref<UIWindow>* found = memoryWindows.Find(path);
    return found ? found->Get() : nullptr;
}

UIWindow* UIManager::Front() const {
    auto front = std::find_if(stackWindows.rbegin(), stackWindows.rend(), [](const Ref<UIWindow>& each) { return each && each->isOpen; });
    return front == stackWindows.rend() ? nullptr : front->Get();
}

UIWindow* UIManager::Create(const std::string& path, UIWindowType type) {
    UIWindow* window = UIRoot::Instance().CreateWindow(path, type);
    if (window) memoryWindows[path] = window;
    else Log::Error("Create ui fail: {}", path);
    return window;
}

UIWindow* UIManager::Open(const std::string& path, UIWindowType type, const std::function<bool(UIWindow&)>& open) {
    // A window in its closing animation has already been answered, so a new one is created.
    if (UIWindow* old = Find(path); old && old->closing) Close(*old, true);
    Ref<UIWindow> window = Find(path);
    // While its OnCloseWindow runs, a window can't be reused, since End will still hide or destroy
    // it. If it opens its own path again, the new window takes over the entry in memoryWindows.
    if (!window || window->ending) window = Create(path, type);
    if (!window) return nullptr;
    CrashReports::Note(path);
    const bool wasOpen = window->isOpen;
    // Active from now on, so that nothing takes the lobby for uncovered while other windows close.
    window->Owner().SetActive(true);
    if (type != UIWindowType::Fixed) PutInFront(*window, type);
    // PutInFront may close other windows, and their OnCloseWindow may have destroyed this one.
    if (!window) return nullptr;
    window->ShowUI();
    // If `open` fails, the window is closed: it would stay in the way, half filled.
    bool opened = false;
    // `opened` stays false if `open` throws, as it does for a window of the wrong type.
    Guarded(path.c_str(), [&] {
        opened = open(*window);
        if (opened) return;
        const UIWindow& other = *window;
        Log::Error("{} was opened as something other than {}", path, ClassName(typeid(other)));
    });
    if (!opened) {
        CloseWindow(path);
        return nullptr;
    }
    // `open` may have closed the window itself.
    if (!window || !window->isOpen) return nullptr;
    if (!wasOpen && !IsChangingScene()) window->ReadPictures();   // the loading screen waits for them by itself, and moves meanwhile
    if (!wasOpen || window->Pops()) window->PopIn();         // one that fills the screen would let the scene flash up
    if (window->isPlayDefaultOpenAudio) Sound::Instance().PlayEffect("sfx_ui_Common_ShowUI");
    Changed(true);
    return window.Get();
}

// With A, B and C on the stack, opening A closes C and then B, and A stays where it is. A window
// that is not on the stack goes on top; a Normal one first closes the front window, unless that is
// one of its friends.
void UIManager::PutInFront(UIWindow& opened, UIWindowType type) {
    Ref<UIWindow> window = &opened;
    bool stacked = std::find(stackWindows.begin(), stackWindows.end(), window) != stackWindows.end();
    while (stacked && !stackWindows.empty() && stackWindows.back() != window) {
        Ref<UIWindow> front = stackWindows.back();
        // Close takes the window off the stack itself, but refuses one that is already ending.
        // That one, or one that no longer exists, is removed here, or the loop would never get
        // past it.
        if (!front || !Close(*front, true)) std::erase(stackWindows, front);
    }
    // If the stack has run empty, a callback has taken this window off it too, so it is added
    // again below.
    if (!window || (stacked && !stackWindows.empty())) return;
    if (type == UIWindowType::Normal && !stackWindows.empty()) {
        Ref<UIWindow> front = stackWindows.back();
        std::vector<std::string> friends = ConflictDialogManager::Instance().GetFriends(window->windowName);
        if (front && std::find(friends.begin(), friends.end(), front->windowName) == friends.end()) Close(*front, true);
    }
    if (window) stackWindows.push_back(window);
}

// The window's own part of closing. OnCloseWindow may open and close windows itself.
void UIManager::End(UIWindow& ended, bool destroy) {
    Ref<UIWindow> window = &ended;
    // Makes Close refuse this window if OnCloseWindow tries to close it again, which would
    // otherwise recurse.
    window->ending = true;
    // Copied, because OnCloseWindow may destroy the window.
    std::string name = window->windowName;
    Guarded(name.c_str(), [&] { window->OnCloseWindow(destroy); });
    if (!window) return;
    if (window->isPlayDefaultCloseAudio && window->isOpen) Sound::Instance().PlayEffect("sfx_ui_Common_CloseUI");
    // A window that is only hidden can be opened again; with the mark still set, Open would
    // replace it and Close would refuse it.
    window->ending = false;
    window->HideUI();
    if (destroy || Find(name) != window.Get()) window->Owner().Destroy();   // OnCloseWindow may have opened a new one of this path
    Changed(false);
}

bool UIManager::CloseWindow(const std::string& path, bool destroy) {
    UIWindow* window = Find(path);
    return window && Close(*window, destroy);
}

bool UIManager::Close(UIWindow& closed, bool destroy) {
    if (closed.ending) return false;
    Ref<UIWindow> window = &closed;
    std::string path = closed.windowName;
    End(closed, destroy);
    // The entry stays if OnCloseWindow has opened a new window of this path, or if this one is
    // only hidden.
    if (destroy && !Find(path)) memoryWindows.Erase(path);
    // Only a window from the stack uncovers another one, so closing a Fixed window reloads
    // nothing. Waiting actions and Closed come after this, when the window below is already shown.
    if (std::erase(stackWindows, window) > 0 && !clearing) ReloadFront();
    RunWhenClosed();
    if (!clearing) Closed(path);
    return true;
}

void UIManager::ReloadFront() {
    std::erase_if(stackWindows, [](const Ref<UIWindow>& each) { return !each; });
    if (stackWindows.empty()) return;
    Ref<UIWindow> front = stackWindows.back();
    if (front->closing) return;
    front->ShowUI();
    Guarded("the window below a closed one", [front] { front->OnReloadWindow(); });
}

void UIManager::CloseAllWindows() {
    while (!stackWindows.empty()) {
        Ref<UIWindow> front = stackWindows.back();
        if (front && front->windowType == UIWindowType::Fixed) break;
        // Taken off before End, unlike in Close, so the windows below are not reloaded just before
        // they close too. What OnCloseWindow opens on the stack is closed by a later round.
        stackWindows.pop_back();
        // One that is ending is already being closed by a call further up.
        if (!front || front->ending) continue;
        std::string path = front->windowName;
        End(*front, true);
        if (!Find(path)) memoryWindows.Erase(path);
    }
    RunWhenClosed();
    if (!clearing) Closed("");
}

void UIManager::ClearAllWindows() {
    // A callback may call this again while it runs. Until `clearing` is reset, no window is
    // reloaded, Closed is silent and IsChangingScene is true.
    if (std::exchange(clearing, true)) return;
    // Windows that are opened while others close are closed too; the limit stops those that would go on for ever.
    for (int round = 0; round < 20 && !memoryWindows.Empty(); ++round) {
        // The paths are copied because CloseWindow changes the map. An entry whose window has gone
        // or is already ending can't be closed and is simply dropped.
        std::vector<std::string> paths;
        for (auto& [path, window] : memoryWindows) paths.push_back(path);
        for (const std::string& path : paths)
            if (!CloseWindow(path)) memoryWindows.Erase(path);
    }
    stackWindows.clear();
    clearing = false;
}

void UIManager::WhenClosed(const std::string& path, Component& owner, std::function<void()> action) {
    if (UIWindow* window = Find(path); window && window->isOpen) return waiting.push_back({window, &owner, std::move(action)});
    Run(CommonUtils::DelayFrameWork(1, [owner = Ref<Component>(&owner), action = std::move(action)] {
        if (owner) action();
    }));
}

void UIManager::RunWhenClosed() {
    // Moved out of `waiting` before any of them runs, since an action may open or close windows or
    // call WhenClosed, which changes that list. Each one waits for its particular window, so a new
    // window of the same path doesn't delay it.
    std::vector<Waiting> answers;
    std::erase_if(waiting, [&](Waiting& each) {
        if (each.window && each.window->isOpen) return false;
        answers.push_back(std::move(each));
        return true;
    });
    for (Waiting& each : answers)
        if (each.owner) Guarded("an action after a window has closed", each.action);
}

int UIManager::OtherUICount(const std::vector<std::string>& paths) const {
    return static_cast<int>(std::ranges::count_if(memoryWindows, [&](auto& each) {
        // Goes by what is active, not by isOpen or the stack, so Fixed windows count too.
        return each.second && each.second->Owner().ActiveInTree() && std::ranges::count(paths, each.first) == 0;
    }));
}

// Windows that have no canvas of their own, or take no taps, only show something in passing; they don't count.
UIWindow* UIManager::Front(const std::vector<std::string>& except) const {
    UIWindow* front = nullptr;
    int highest = 0;
    for (auto& [path, window] : memoryWindows) {
        const Canvas* canvas = window && window->isOpen && std::ranges::find(except, path) == except.end()
                                   ? window->Owner().GetBelow<Canvas>()
                                   : nullptr;
        // `front` is tested so that the first canvas is taken even if its order is 0 or less. With
        // orders 10, 30 and 20 the window with 30 wins; of two equal ones, the earlier in the map
        // stays.
        if (!canvas || !canvas->TakesTaps() || (front && canvas->Order() <= highest)) continue;
        front = window.Get();
        highest = canvas->Order();
    }
    return front;
}

// The window's close button, or else its only button that does something.
static Button* BackKeyButtonOf(const UIWindow& window) {
    Node* out = window.BackKeyButton();
    if (out && out->ActiveInTree()) return out->Get<Button>();
    std::vector<Button*> buttons = window.Owner().GetAllBelow<Button>(false);
    std::erase_if(buttons, [](Button* each) { return each->Clicked.Empty(); });
    // With two or more such buttons the choice would be a guess, so none is pressed.
    return buttons.size() == 1 ? buttons.front() : nullptr;
}

// A bubble in the window is hidden first, and the window's button is left for the next press of
// the key. The result is true even if no button was found: the window still uses up the key.
bool UIManager::GoBack(const std::vector<std::string>& except) {
    UIWindow* front = Front(except);
    if (!front) return false;
    if (CommonUtils::HideBubbleIn(front->Owner())) return true;
    PointerEvent press;
    if (Button* button = BackKeyButtonOf(*front)) button->OnPointer(PointerKind::Submit, press);   // as a click: not while it ignores them
    return true;
}

void UIManager::ShowLoading() { UIRoot::Instance().SetLoading(true); }
void UIManager::HideLoading() { UIRoot::Instance().SetLoading(false); }
bool UIManager::IsChangingScene() const { return clearing || UIRoot::Instance().IsLoading(); }
