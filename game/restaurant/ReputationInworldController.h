// On a restaurant of the world map: the stars of its reputation, and the coins that it has earned.
#pragma once

#include "engine/core/Component.h"
#include "views/WorldPartReputationUIView.h"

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
};
