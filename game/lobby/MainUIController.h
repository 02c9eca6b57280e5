// The lobby: what lies over the restaurant between levels.
#pragma once

#include "engine/draw/Sprite.h"
#include "game/ui/windows/UIWindow.h"
#include "views/MainUIView.h"

class LevelCollection;

class MainUIController : public WindowOf<MainUIView> {
public:
    // Null when it cannot be made. `delayInit`: behind the loading screen; what takes long waits for FinishDelayInit.
    static MainUIController* Open(bool delayInit = false);
    void Init(std::shared_ptr<LevelCollection> level);      // the level that is offered next
    void FinishDelayInit();

    void CheckClose(bool opening);                          // hides under other windows, and comes back
    void OnClickStart();                                    // as if the player had tapped it
    void ScreenOrientationChanged();
    void StartGameSoftGuide();                              // points at the start button

    void RefreshReputation(int mapId, bool animated);
    void RefreshWorldButton();
    void RefreshStarterPackBtn();
    void RefreshRewardVideoBtn();
    void UpdateHead(SpriteRef head);

    // What guides point at and rewards fly to; none when it is hidden.
    Ref<Node> StartObj, UpgradeObj, CakeIcon, TopEnergyUIObj;

private:
    void PrivateAwake() override;
    void OnClickDiningBtn();

    std::weak_ptr<LevelCollection> level;
};
