// Shows a restaurant's reputation and what it brings. If a new level was reached, gives its rewards.
#pragma once

#include "game/ui/windows/UIWindow.h"
#include "views/ReputationUIView.h"

class ReputationModel;

class ReputationUIController : public WindowOf<ReputationUIView> {
public:
    static constexpr const char* Path = "Common/ReputationUI";
    static ReputationUIController* Open(int mapId, std::function<void()> done = {});

private:
    void Init(int mapId);
    void SetUI();
    void ShowGuests(int star);                       // one more for each star
    static bool IsTaught();                          // the first time, a guide points at the reward, and the player must tap to get it
    Routine StartGuider();
    Routine CheckAnimation();

    ReputationModel* reputationModel = nullptr;
};
