// The street that the bells decorate, as a part of its window (CollectionMainUIController). A price marks each place where something can be
// built; a tap on it shows the decoration there before the player pays. When all gifts are claimed, the tree lights up.
#pragma once

#include "engine/motion/Tween.h"
#include "game/activity/collection/CollectionMainUIController.h"
#include "views/BuildPointView.h"

#include <map>

struct XmasDecorationConfig;

class XmasSceneController : public CollectionExtras {
public:
    bool Bind() override;
    void Refresh() override { RefreshDecorationsState(); }
    void ShowLesson() override;
    bool Leave() override;
    void RefreshDecorationsState();
    void SwitchToBuildMode(int id);
    void SwitchToNormalMode();

private:
    struct XmasDecorationElement {
        Ref<Node> BuildGroup, BuildPoint, Guest;
        BuildPointView Price;
    };
    void BindDecoration(const XmasDecorationConfig& row);
    void Refresh(int id, XmasDecorationElement& element);
    void EndPreview();                               // of the decoration that was chosen last
    void OnConfirmBuild();
    void OnDecorationStateChanged(int id);
    void ScrollTo(int id, float seconds);
    Routine Begin();
    Routine GoOn();
    Routine Celebrate();
    bool InFront() const;

    ActivityBellsCollectionMainUIView view;
    Ref<CollectionMainUIController> window;
    std::map<int, XmasDecorationElement> decorations;
    int decorationId = 0;                            // shown in build mode, but not bought yet; 0: none
    bool celebrates = false;
    Tween flash;
};
