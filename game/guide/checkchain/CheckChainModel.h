// Runs the steps of CheckStep.h when the lobby appears, one at a time: the next one follows when the player has closed what the last one
// has opened. However each of them ends, the lobby is free at the end.
#pragma once

#include "engine/core/Manager.h"

#include <memory>

class CheckChainModel : public Manager<CheckChainModel> {
public:
    // From the first step on, as long as `lobby` exists. If something else is open, it begins once that has closed.
    void RestartCheck(Component& lobby);
    void GoOn();                            // a guide or a delivery is over: runs the next step if the lobby is free

    bool checking() const { return running; }
    bool IsResting() const { return curCheckChain && !running; }   // it has begun in this lobby, and no step runs now
    bool canContinue() const;               // no step runs now, there are more, and the lobby is there

    // Nothing covers the lobby or is about to, except the window `except`, and the player isn't on the way elsewhere.
    static bool IsLobbyFree(const std::string& except = {});
    // For something under way that will open a window, or that a window would cover: the lobby isn't free while the result is kept, for
    // example by a request's callbacks.
    std::shared_ptr<const void> ExpectWindow();
    static const std::vector<std::string>& LobbyWindows();   // the windows that belong to it

    // Set on the way to a level or to the upgrades: the next call that would run steps is ignored. A level that begins resets it.
    bool NoCheck21 = false;

private:
    void Created() override;
    void Step() override;
    void CheckPopup(const std::string& closed);   // a window has closed
    void ContinueCheck();
    Routine InternalContinueCheck();
    bool ValidCheck() const;                // the lobby is still there
    void CatchTaps(float seconds);
    void End();

    Ref<Component> curCheckChain;
    std::weak_ptr<const void> expected;     // what ExpectWindow has returned
    bool awaitsWindow = false;
    Ref<Task> runner;
    int checkIndex = 0;                     // the place whose turn comes next
    size_t nextStep = 0;                    // the next of the steps that share it
    bool running = false;
};
