// Opens and closes windows by path, and keeps track of which is above which.
#pragma once

#include "engine/core/Manager.h"
#include "engine/core/OrderedMap.h"
#include "game/ui/windows/UIWindow.h"

class UIManager : public Manager<UIManager> {
public:
    // Shows the window of a path and then calls `open` with it, also if it was open already: then the windows above it are closed. Returns
    // null if it can't be created, if `open` throws, or if the window is closed again by then.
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

    // Calls `action` once, as soon as the window of this path is closed in any way, or in the next frame if it isn't open.
    // Does nothing if `owner` is gone by then.
    void WhenClosed(const std::string& path, Component& owner, std::function<void()> action);

    // The window of a path, even if hidden; null if there is none or it is not a T.
    template <class T = UIWindow>
    T* GetUIWindow(const std::string& path) const {
        return dynamic_cast<T*>(Find(path));
    }

    UIWindow* Front() const;                                         // the top of the window stack, so never a Fixed one; null if none

    bool CloseWindow(const std::string& path, bool destroy = true);  // without animation; false if there is none
    void CloseAllWindows();                                          // the whole stack, but no Fixed ones; before a jump elsewhere
    void ClearAllWindows();                                          // also the Fixed ones, at the end of a scene

    int OtherUICount(const std::vector<std::string>& paths) const;   // how many other windows can be seen
    bool OnlyThisUI(const std::vector<std::string>& paths) const { return OtherUICount(paths) == 0; }

    UIWindow* Front(const std::vector<std::string>& except) const;   // the topmost of all other open windows, also Fixed ones; null if none
    bool GoBack(const std::vector<std::string>& except);             // what the back key does in that window; false if there is none

    void ShowLoading();                                              // covers everything while the scene changes
    void HideLoading();
    bool IsChangingScene() const;                                    // a window opened now would close with the old scene

    // After a window has opened (true) or closed (false).
    Signal<bool> Changed;
    // After a window has closed and the one below it is shown again, with the closed one's path; empty if all were closed. Not at the end
    // of a scene.
    Signal<const std::string&> Closed;

private:
    friend class UIWindow;

    UIWindow* Find(const std::string& path) const;
    UIWindow* Open(const std::string& path, UIWindowType type, const std::function<bool(UIWindow&)>& open);
    UIWindow* Create(const std::string& path, UIWindowType type);
    void PutInFront(UIWindow& window, UIWindowType type);
    bool Close(UIWindow& window, bool destroy);                      // false if it is already closing
    void End(UIWindow& window, bool destroy);
    void ReloadFront();

    struct Waiting {
        Ref<UIWindow> window;
        Ref<Component> owner;
        std::function<void()> action;
    };
    void RunWhenClosed();

    OrderedMap<std::string, Ref<UIWindow>> memoryWindows;
    std::vector<Ref<UIWindow>> stackWindows;                         // the front one last
    std::vector<Waiting> waiting;
    bool clearing = false;
};
