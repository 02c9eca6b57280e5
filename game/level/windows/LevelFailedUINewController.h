// After a lost level: shows what was missing, and leads on: once more, to better food and stoves, or back to the lobby.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/LevelFailedUINewView.h"

class LevelCollection;
enum class GameEventType;

class LevelFailedUINewController : public WindowOf<LevelFailedUINewView> {
public:
    static LevelFailedUINewController* Open(LevelCollection& level);
    void Close() override;                           // back to the lobby
    // What was to be reached and what to be avoided; for the windows of events, too.
    static void ShowTargets(const LevelCollection& level, LevelTargetCellView& goal, LevelTargetCellView& limit);

protected:
    void Init(LevelCollection& level);
    void Leave(GameEventType choice);                // the try is over; the window goes
    virtual void ClickOnUpdate();
    virtual void StartUpgradeGuide();

    LevelCollection* level = nullptr;

private:
    void PrivateAwake() override;
    void ClickOnRetry();
    void RetryEvent();
};
