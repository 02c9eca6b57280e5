// Shows a level of the world map before it is played: its goal, and the boosts for it.
#pragma once

#include "game/level/windows/BoostChoice.h"
#include "game/ui/windows/UIWindow.h"
#include "views/StartUIView.h"

class LevelModel;

class StartUIController : public WindowOf<StartUIView> {
public:
    static constexpr const char* Path = "Common/StartUI";
    static StartUIController* Open(std::shared_ptr<LevelModel> level);

private:
    void OnCloseWindow(bool destroy) override;
    void OnReloadWindow() override;
    void Init(std::shared_ptr<LevelModel> level);
    void OnBtnPlay();
    void OnBtnUpgrade();

    std::unique_ptr<LevelStartModel> levelStartModel;
    std::unique_ptr<BoostChoice> boosts;
};
