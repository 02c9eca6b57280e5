// The restaurant scene: builds it, runs the levels in it, and tells everybody what happens.
#pragma once

#include "engine/core/Signal.h"
#include "game/scenes/FsmState.h"

#include <vector>

class LevelBoosts;

class SceneFsmGame : public FsmState {
public:
    SceneFsmGame();
    ~SceneFsmGame() override;
    void Enter(SceneParm parm) override;             // an EnterGameParm, with what the loading screen has prepared
    void Update(float seconds) override;
    void Exit() override;
    std::optional<Vec2> Focus() const override;      // the chef
    bool IsCooking() const override;

    // -- How the level stands. Only these functions and the level's end change `state`; State says what leads where.
    bool IsStart() const { return state >= State::Running; }          // a level has begun, and the player is still in it
    bool IsPause() const { return state >= State::Paused; }           // it stands still until Resume, or has ended
    bool IsGameEnd() const { return state >= State::Lost; }           // won, lost or left, and no further chance taken
    bool IsStory() const { return state == State::Returning; }        // the way back to the lobby, on which the chef still moves
    bool WaitsForRevive() const { return state == State::Lost; }      // if false, revive events are ignored
    void BeginLevel();                               // paused until its goal has been shown
    void Pause();                                    // this and Resume do nothing before a level and after its end
    void Resume();
    void OnRevive();                                 // the level goes on after its end
    void GiveUp();                                   // the player leaves the level, or takes no further chance
    void ReturnToLobby();
    void Rest();                                     // back in the lobby, or on the way to the next level

    void SetSpeedRatio(float ratio);                 // of levels and hall, until a level restarts; 0 and less is ignored
    float GetSpeedRatio() const { return gameSpeedRatio; }

    std::shared_ptr<LevelCollection> lvCollection;
    bool EnergyPaid = false;                         // for this try; a win gives it back

    // Seconds. What is left of the level is AdditionalTime + CopyConfig.TimeOut - SceneTotalElapseTime.
    float SceneTotalElapseTime = 0, AdditionalTime = 0;

private:
    // A restart leads from any state of a level to Running. The answers above compare, so the order counts.
    enum class State {
        Resting,                                     // no level; BeginLevel leads to Paused
        Returning,                                   // from a level to the lobby, while the chef and the helpers still move; then Resting
        // -- In a level
        Running,                                     // any of those below can come next, or Returning after a restart
        Covered,                                     // stands still below a window; Running again once that has closed
        Paused,                                      // by the player, a lesson, or to show its goal; Resume leads to Running
        Lost,                                        // another chance may still be taken: OnRevive leads to Running, GiveUp to Over
        Over,                                        // won, lost or left; a restart leads on
    };

    void Init(EnterGameParm& parm);
    void InitKitchen(Node& kitchen);
    void Listen();
    void PrepareHall();
    void PlayMapMusic();

    void OnGameEnd();
    void OnGameWin();
    void OnGameFail();
    void SuggestUpgrade();
    void OnGameReset();
    void Halt(State reason);
    void GoOn();
    void PauseKitchen(bool paused);                  // also the HUD, hints and flying rewards; false: resumes them

    std::vector<Subscription> subscriptions;
    std::unique_ptr<LevelBoosts> boosts;
    float gameSpeedRatio = 1;
    State state = State::Resting;
};
