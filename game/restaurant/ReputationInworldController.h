// On a restaurant of the world map: the stars of its reputation, and the coins that it has earned.
#pragma once

#include "engine/core/Component.h"
#include "views/WorldPartReputationUIView.h"

class UIWindow;

class ReputationInworldController : public Component {
public:
    void Init(int mapId);
    void Refresh();
    Node& ReputationButton() const { return *view.ReputationButtonTransform; }
    void Onclick();                                         // collects what there is

private:
    void RefreshTime();

    WorldPartReputationUIView view;
    int shownMapId = 0;
    Ref<UIWindow> tip;                                      // what the stars mean; a second tap hides it
    bool hidesTip = false;                                  // the tap that is under way has hidden it
};
