// All worlds side by side, to travel to; each has a box that fills with the stars won there.
#pragma once

#include "game/lobby/worldmap/WorldProgress.h"
#include "game/ui/windows/UIWindow.h"
#include "views/ChooseTheWorldItem_1View.h"
#include "views/ChooseTheWorldUIView.h"

class ChooseTheWorldUIController : public WindowOf<ChooseTheWorldUIView> {
public:
    static constexpr const char* Path = "ChooseTheWorld/ChooseTheWorldUI";
    static ChooseTheWorldUIController* Open();

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;
    void ScrollToCurrWorld();
};

// A world's card.
class ChooseTheWorldItemController : public Component {
public:
    void Init(const WorldProgress& progress);
    void Refresh();

private:
    void OnBtnSelectCountry();
    void OnBtnBox();
    void Enter(int worldId);

    ChooseTheWorldItem_1View view;
    std::optional<WorldProgress> wpData;
};
