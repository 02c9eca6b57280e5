// Asks whether to leave the level. If the player closes it, the window below is still as it was.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/ExitView.h"

class LevelCollection;

class ExitController : public WindowOf<ExitView> {
public:
    // `onLeft` runs once, after the player has left the level.
    static ExitController* Open(LevelCollection& level, std::function<void()> onLeft = {});
    static void Leave(LevelCollection& level, const std::function<void()>& onLeft = {});   // without asking
    void Close() override;                           // the player stays

private:
    void PrivateAwake() override;

    LevelCollection* level = nullptr;
    std::function<void()> onLeft;
};
