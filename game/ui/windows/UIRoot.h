// The tree that contains all windows and, above them, flying rewards, guides and the loading screen.
#pragma once

#include "engine/core/Manager.h"
#include "game/ui/windows/UIWindow.h"
#include "views/UIRootView.h"

class SceneWipe;

class UIRoot : public Manager<UIRoot> {
public:
    // Null if the path has no template or no controller, if the template lacks a node of the view, or if PrivateAwake throws.
    UIWindow* CreateWindow(const std::string& path, UIWindowType type);
    // Canvas orders from this one to this one plus 9 are above all windows created so far.
    int CanvasOrder() const { return canvasOrder; }

    void SetLoading(bool shown);
    bool IsLoading() const { return view.UILoadingView.transform->Active(); }
    SceneWipe* Wipe() const;                 // null if the tree couldn't be created
    void BlockTaps();                        // until the next frame

    Node& mRoot() const { return *view.WindowsTransform; }         // the parent of all windows
    Node& UIEffect() const { return *view.UIEffectTransform; }     // the parent of what flies above the windows
    Node& mGuideRoot() const { return *view.GuideRootTransform; }  // the parent of guides, above both

private:
    void Created() override;
    void Step() override;
    Node* MakeTree(const std::string& path);

    UIRootView view;
    int canvasOrder = 10;
    Subscription clickSound;
};

// Put on a control: plays the sound `Name` instead of the common click, or nothing if `Sound` is false.
class UISoundParm : public Component {
public:
    ColumnList Columns() const override;

    bool Sound = true;
    std::string Name;
};
