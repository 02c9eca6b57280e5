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

protected:
    void Init(LevelCollection& level);
    void Leave(GameEventType choice);                // the try is over; the window goes
    virtual void ClickOnUpdate();
    virtual void StartUpgradeGuide();

    LevelCollection* level = nullptr;

private:
    void PrivateAwake() override;
    void ShowGoal();
    void ShowLimit();
    void Show(LevelTargetCellView& cell, int goalType, int goalId, int value, bool reached, const std::string& score);
    void ClickOnRetry();
    void RetryEvent();
};
