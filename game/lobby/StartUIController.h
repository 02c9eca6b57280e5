// Shows a level of the world map before it is played: its goal, and the boosts for it.
#pragma once

#include "game/level/windows/BoostChoice.h"
#include "game/ui/windows/UIWindow.h"
#include "views/StartUIView.h"

class LevelModel;
struct WorldGuideData;

class StartUIController : public WindowOf<StartUIView> {
public:
    static constexpr const char* Path = "Common/StartUI";
    static StartUIController* Open(std::shared_ptr<LevelModel> level);
    void Close() override;                           // a further try that was offered is given up

private:
    void OnReloadWindow() override;
    void Init(std::shared_ptr<LevelModel> level);
    void OnBtnPlay();
    void OnBtnUpgrade();

    // What the player has not seen yet, one thing at each opening.
    Routine StartGuider();
    bool GuideBoost();
    void GuideUpgrade();
    void GuidePlay(WorldGuideData guide);

    std::unique_ptr<LevelStartModel> TheLevelStartModel;
    std::unique_ptr<BoostChoice> boosts;
};
