// What all windows have in common. A controller says only what its own window does:
//
//     class PauseController : public WindowOf<PauseView> {
//     public:
//         static PauseController* Open(int level) {
//             return UIManager::Instance().OpenWindow<PauseController>(
//                 "Common/Pause", UIWindowType::Normal, [level](PauseController& window) { window.Show(level); });
//         }
//
//     private:
//         void PrivateAwake() override { view.ReplayButtonButton->OnClick([this] { Replay(); }); }
//     };
//
// and in the source file WINDOW(PauseController, "Common/Pause"). The base finds the view's nodes, lets the button "CloseButton"
// close the window, pops the node "__Panel" in and out, plays the sounds, and lets no button answer once the window closes.
#pragma once

#include "engine/core/Component.h"

#include <string>

enum class UIWindowType {
    Normal,     // takes the place of the window in front, unless that one is its friend (ConflictDialogManager.h)
    PopupTip,   // lies over whatever is open
    Fixed,      // apart from the others: the lobby, the HUD
};

class UIWindow : public Component {
public:
    const std::string& WindowName() const { return mWindowName; }   // "Common/Notice"
    UIWindowType Type() const { return m_WindowType; }              // the one that it was made with
    bool IsOpen() const { return mIsOpen; }                         // shown, perhaps on its way out
    bool IsClosing() const { return closing; }                      // pops out: it will not answer any more

    // What the player's way out does: the window pops out and is destroyed. A second call does nothing.
    virtual void Close();
    void CloseWindowWithinUIMgr(bool destroy = true);               // at once; without `destroy` it is hidden for the next time
    virtual Node* WayOut() const;                                   // the button that leads out, for the back key; null when there is none
    void RestButtons() const;                                       // for half a second: the finger was meant for what lay there before

protected:
    virtual void PrivateAwake() {}                                  // once, before it is first opened; its view stands
    virtual void OnCloseWindow(bool /*destroy*/) {}                 // however it closes
    virtual void OnReloadWindow() {}                                // what lay over it has closed

    // What pops in and out; null for a window that comes and goes in its own way. An animator on the window or on this node
    // that has states of its own for it is left to them.
    Node* Panel() const;
    bool isPlayDefaultOpenAudio = true, isPlayDefaultCloseAudio = true;

private:
    friend class UIManager;
    friend class UIRoot;

    virtual bool Bind() { return true; }                            // WindowOf finds its view; false: it cannot be opened
    bool Prepare();
    void ShowUI();
    void HideUI();
    bool Pops() const;
    virtual void PopIn();                                           // how it comes

    std::string mWindowName;
    UIWindowType m_WindowType = UIWindowType::Normal;
    bool mIsOpen = false, closing = false, leaving = false;
};

// A window whose nodes stand in `view`.
template <class View>
class WindowOf : public UIWindow {
protected:
    View view;

private:
    bool Bind() override { return view.FindChildren(Owner()); }
};

// Names the controller of a window's path, and of further ones that it also serves.
#define WINDOW(Controller, ...) \
    static const WindowRegistry::Entry window##Controller({__VA_ARGS__}, []() -> Component* { return new Controller; });

class WindowRegistry {
public:
    using Make = Component* (*)();
    struct Entry {
        Entry(std::initializer_list<const char*> paths, Make make);
    };
    static Make Find(const std::string& path);                      // null when nobody serves it
};
