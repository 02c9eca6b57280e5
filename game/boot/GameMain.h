// Starts the services in the order in which they need one another, then the first scene. After that it tells the services when the
// player leaves the game and comes back.
#pragma once

#include "engine/core/Component.h"

class GameMain : public Component {
public:
    static void Start();                     // once for each engine

private:
    void Created() override;
    void Started() override;
    void Step() override;
    void OnFocus(bool gained) override;
    void OnPause(bool paused) override;
    void OnQuit() override;
    void OnLowMemory() override;

    bool rfmWeightChangedFlag = false;
};
