// After a lost level: shows what was missing, and leads on to a retry, to better food and stoves, or back to the lobby.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/LevelFailedUINewView.h"

class LevelCollection;
enum class GameEventType;

class LevelFailedUINewController : public WindowOf<LevelFailedUINewView> {
public:
    static LevelFailedUINewController* Open(LevelCollection& level);
    void Close() override;                           // back to the lobby, or to the event
    // The level's goal and limit, and whether they were met. Also for the windows of events.
    static void ShowTargets(const LevelCollection& level, LevelTargetCellView& goal, LevelTargetCellView& limit);

protected:
    void Init(LevelCollection& level);
    void Leave(GameEventType choice);                // ends the try and closes the window
    virtual void ClickOnUpdate();
    virtual void StartUpgradeGuide();

    LevelCollection* level = nullptr;

private:
    void PrivateAwake() override;
    void ClickOnRetry();
    void RetryEvent();
};
