// Lets the steps of CheckStep.h speak when the lobby appears, from the first one on and one at a time: the next one's turn comes when
// the player has closed what the last one has opened. However each of them ends, the lobby is free at the end.
#pragma once

#include "engine/core/Manager.h"

#include <memory>

class CheckChain;

class CheckChainModel : public Manager<CheckChainModel> {
public:
    void RestartCheck(CheckChain& lobby);   // from the first one on; when something else is open in a restaurant, as soon as that has closed
    void GoOn();                            // a window has closed or a guide is over: in a free lobby it is the next one's turn

    bool checking() const { return running; }
    bool canContinue() const;               // none speaks now, and there are more

    // Nothing lies over the lobby or is about to, but the window `beside`, and the player is not on his way elsewhere.
    static bool IsLobbyFree(const std::string& beside = {});
    // For what is under way and will open a window: the lobby is not free as long as somebody keeps this. A request's answers do.
    std::shared_ptr<const void> ExpectWindow();
    static const std::vector<std::string>& Lobby();   // the windows that belong to it

    // A level begins again without the lobby: the next call to go on is ignored.
    bool NoCheck21 = false;

private:
    void Step() override;
    void ContinueCheck();
    Routine InternalContinueCheck();
    bool ValidCheck() const;                // the lobby still stands
    void CatchTaps(float seconds);
    void End();

    Ref<CheckChain> CurCheckChain;
    std::weak_ptr<const void> expected;     // a window
    bool expects = false;
    Ref<Task> mRunner;
    int CheckIndex = 0;                     // the place whose turn comes next
    size_t turn = 0;                        // among those who share it
    bool running = false;
};
