// The base of all windows. A controller contains only what is special about its own window:
//
//     class PauseController : public WindowOf<PauseView> {      // "views/PauseView.h"
//     public:
//         static PauseController* Open(int level) {             // "game/ui/windows/UIManager.h"
//             return UIManager::Instance().OpenWindow<PauseController>(
//                 "Common/Pause", UIWindowType::Normal, [level](PauseController& window) { window.Show(level); });
//         }
//
//     private:
//         void PrivateAwake() override { view.ReplayButtonButton->OnClick([this] { Replay(); }); }
//     };
//
// and in the source file WINDOW(PauseController, "Common/Pause"). The base finds the view's nodes, lets the button "CloseButton"
// close the window, pops the node "__Panel" in and out, plays the sounds, and disables all buttons once the window closes.
#pragma once

#include "engine/core/Component.h"

#include <string>

enum class UIWindowType {
    Normal,     // takes the place of the window in front, unless that one is its friend (ConflictDialogManager.h)
    PopupTip,   // lies over whatever is open
    Fixed,      // not in the stack with the others: the lobby, the HUD
};

class UIWindow : public Component {
public:
    const std::string& WindowName() const { return windowName; }    // "Common/Notice"
    UIWindowType Type() const { return windowType; }                // the type it was created with
    bool IsOpen() const { return isOpen; }                          // also during the closing animation
    bool IsClosing() const { return closing; }                      // in the closing animation: its buttons no longer work

    // What the close button does: the window pops out and is destroyed. A second call does nothing.
    virtual void Close();
    void CloseWindowWithinUIMgr(bool destroy = true);               // without animation; without `destroy` it is only hidden, for reuse
    virtual Node* BackKeyButton() const;                            // what the back key taps; null or hidden: the only button, if there is one
    void IgnoreTapsBriefly() const;                                 // ignores taps for half a second, meant for what was there before

protected:
    virtual void PrivateAwake() {}                                  // called once, before the window first opens; `view` is ready
    virtual void OnCloseWindow(bool /*destroy*/) {}                 // called however the window closes
    virtual void OnReloadWindow() {}                                // called when the window above this one has closed

    // The node that pops in and out; null if the window has none. If the window or this node has an Animator, nothing pops: the
    // animator does it.
    Node* Panel() const;
    bool isPlayDefaultOpenAudio = true, isPlayDefaultCloseAudio = true;

private:
    friend class UIManager;
    friend class UIRoot;

    virtual bool Bind() { return true; }                            // WindowOf finds the view's nodes; false: the window can't be opened
    bool Prepare();
    void ShowUI();
    void HideUI();
    void ReadPictures() const;                                      // so that it opens with all of them
    bool Pops() const;
    virtual void PopIn();                                           // the opening animation

    std::string windowName;
    UIWindowType windowType = UIWindowType::Normal;
    bool isOpen = false, closing = false, ending = false;
};

// A window whose nodes are the members of `view`.
template <class View>
class WindowOf : public UIWindow {
protected:
    View view;

private:
    bool Bind() override { return view.FindChildren(Owner()); }
};

// Registers the controller for one or more window paths; a "*" in a path stands for any text.
#define WINDOW(Controller, ...) \
    static const WindowRegistry::Entry window##Controller({__VA_ARGS__}, []() -> Component* { return new Controller; });

class WindowRegistry {
public:
    using Make = Component* (*)();
    struct Entry {
        Entry(std::initializer_list<const char*> paths, Make make);
    };
    static Make Find(const std::string& path);                      // null if the path has no controller
};
