// Opens and closes windows by path, and knows which lies over which.
#pragma once

#include "engine/core/Manager.h"
#include "engine/data/OrderedMap.h"
#include "game/ui/windows/UIWindow.h"

class UIManager : public Manager<UIManager> {
public:
    // Shows the window of a path and then calls `open` with it, each time that it is opened. One that is open already comes to
    // the front. Null, after a log line, when it cannot be made.
    template <class T>
    T* OpenWindow(const std::string& path, UIWindowType type, const std::function<void(T&)>& open = {}) {
        T* opened = nullptr;
        UIWindow* window = Open(path, type, [&](UIWindow& made) {
            opened = dynamic_cast<T*>(&made);
            if (opened && open) open(*opened);
            return opened != nullptr;
        });
        return window ? opened : nullptr;
    }
    UIWindow* OpenWindow(const std::string& path, UIWindowType type) { return OpenWindow<UIWindow>(path, type); }

    // Calls `action` once, as soon as the window of this path is closed, however it ends; in the next frame when it is not open.
    // Not when `owner` is gone by then.
    void WhenClosed(const std::string& path, Component& owner, std::function<void()> action);

    // The window of a path, also while it is hidden; null when there is none, or when it is no T.
    template <class T = UIWindow>
    T* GetUIWindow(const std::string& path) const {
        return dynamic_cast<T*>(Find(path));
    }

    UIWindow* Front() const;                                         // of those that lie over one another; null when none is open

    bool CloseWindow(const std::string& path, bool destroy = true);  // at once; false when there is none
    void CloseAllWindows();                                          // those that lie over one another, before a jump elsewhere
    void ClearAllWindows();                                          // everything, at the end of a scene

    bool OnlyThisUI(const std::vector<std::string>& paths) const;    // no other window can be seen
    int OtherUICount(const std::vector<std::string>& paths) const;   // how many others are open

    UIWindow* Front(const std::vector<std::string>& except) const;   // what lies above all other open windows; null when there is none
    bool LeaveFront(const std::vector<std::string>& except);         // taps its way out, if it has one; false when there is no window

    void ShowLoading();                                              // covers everything while the scene changes
    void HideLoading();
    bool IsChangingScene() const;                                    // what opens now would go with the old scene

    // After a window has opened (true) or closed (false).
    Signal<bool> Changed;

private:
    friend class UIWindow;

    UIWindow* Find(const std::string& path) const;
    UIWindow* Open(const std::string& path, UIWindowType type, const std::function<bool(UIWindow&)>& open);
    UIWindow* Create(const std::string& path, UIWindowType type);
    void PutInFront(UIWindow& window, UIWindowType type);
    bool Close(UIWindow& window, bool destroy);                      // false when it is closing already
    void End(UIWindow& window, bool destroy);
    void Uncover();
    void CheckPopup(const std::string& closed);

    struct Waiting {
        Ref<UIWindow> window;
        Ref<Component> owner;
        std::function<void()> action;
    };
    void Answer();

    OrderedMap<std::string, Ref<UIWindow>> mMemoryWindows;
    std::vector<Ref<UIWindow>> mStackWindows;                        // the front one last
    std::vector<Waiting> waiting;
    bool clearing = false;
};
