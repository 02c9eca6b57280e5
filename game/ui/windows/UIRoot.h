// The tree that all windows hang in, with what flies, guides and covers above them.
#pragma once

#include "engine/core/Manager.h"
#include "game/ui/windows/UIWindow.h"
#include "views/UIRootView.h"

class SceneWipe;
class UiLoadingController;

class UIRoot : public Manager<UIRoot> {
public:
    // Null when there is no template or no controller of that path, or when the window lacks a node.
    UIWindow* CreateWindow(const std::string& path, UIWindowType type);
    // What lies above all windows made so far has an order of this plus 9 or less.
    int CanvasOrder() const { return mCanvasOrder; }

    void SetLoading(bool shown);
    UiLoadingController& Loading() const;    // what that shows
    bool IsLoading() const { return view.UILoadingView.transform->Active(); }
    SceneWipe* Wipe() const;                 // null when there is nothing to show windows in
    void BlockTaps();                        // until the next frame

    Node& mRoot() const { return *view.WindowsTransform; }         // the parent of all windows
    Node& UIEffect() const { return *view.UIEffectTransform; }     // of what flies above them
    Node& mGuideRoot() const { return *view.GuideRootTransform; }  // of guides, above both

private:
    void Created() override;
    void Step() override;
    Node* MakeTree(const std::string& path);

    UIRootView view;
    int mCanvasOrder = 10;
    Subscription clickSound;
};

// On a control: the sound of its click in place of the common one.
class UISoundParm : public Component {
public:
    ColumnList Columns() const override;

    bool Sound = true;
    std::string Name;
};
