// The game stands still: on, anew, or out.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/PauseView.h"

class LevelCollection;

class PauseController : public WindowOf<PauseView> {
public:
    static PauseController* Open(LevelCollection& level);

private:
    void PrivateAwake() override;
    void OnCloseWindow(bool destroy) override;       // the level goes on, however it closes
    void Init(LevelCollection& level);
    void OnClickExit();
    void OnClickReplay();

    std::weak_ptr<LevelCollection> level;
};
