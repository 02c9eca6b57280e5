// Lets the steps of CheckStep.h speak when the lobby appears, one at a time. However each of them ends, the lobby is free at the end.
//
// Two things at most open by themselves before the player can play: those of this chain, and what UpdateCheckManager has to tell.
// After a won level that has shown a row or a box, only the first of them may want something from him. Three at most want something
// from him in the course of a day, however often he starts the game. In the hall of a lent kitchen he is on holiday, and nothing
// opens: all of it belongs to his restaurants, and waits there.
#pragma once

#include "engine/core/Manager.h"

#include <memory>

class CheckAnswer;
class CheckChain;
enum class CheckPlace;

class CheckChainModel : public Manager<CheckChainModel> {
public:
    void RestartCheck(CheckChain& lobby);   // from the first one on; when something else is open, as soon as that has closed
    void GoOn();                            // a window has closed or a guide is over: in a free lobby it is the next one's turn

    bool checking() const { return running; }
    bool canContinue() const;               // none speaks now, and there are more

    // Nothing lies over the lobby or is about to, and the player is not on his way elsewhere.
    static bool IsLobbyFree();
    // For what is under way and will open a window: the lobby is not free as long as somebody keeps this. A request's answers do.
    std::shared_ptr<const void> ExpectWindow();
    static const std::vector<std::string>& Lobby();   // the windows that belong to it

    bool MayGreet() const;
    bool HasGreeted() const { return greetings > 0; }
    void Greeted() { ++greetings; }
    void Celebrated() { celebrated = true; }   // a won level has shown a row or a box before the lobby
    void EndGreeting() { greetings = 0, celebrated = false; }   // he can play: what opens from now on follows from what he does

    bool NoCheck21 = false;                 // a level begins again without the lobby: the next call to go on is ignored

private:
    void Step() override;
    CheckPlace PlaceAt(int index) const;    // in this visit's order
    bool MayWant(CheckPlace place) const;   // something from him

    void ContinueCheck();
    Routine InternalContinueCheck();
    bool ValidCheck() const;                // the lobby still stands
    void CatchTaps(float seconds);
    void End();

    Ref<CheckChain> CurCheckChain;
    std::weak_ptr<const void> expected;     // a window
    bool expects = false;
    Ref<Task> mRunner;
    int CheckIndex = -1, greetings = 0;
    int lastRequest = 0;                    // before this visit
    bool running = false;
    bool wanted = false;                    // nobody else may want something from the player
    bool celebrated = false;                // nor whoever would be the second to speak
};
