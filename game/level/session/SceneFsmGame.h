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

    void Pause();                                    // only while a level runs
    void Resume();
    void SetSpeedRatio(float ratio);                 // of levels and hall, until a level restarts; 0 and less is ignored
    float GetSpeedRatio() const { return GameSpeedRatio; }
    void OnRevive();                                 // the level goes on after its end
    void GiveUp();                                   // the player leaves the level, which stands still from now on

    std::shared_ptr<LevelCollection> lvCollection;
    bool IsStart = false, IsPause = false;           // a level runs; it stands still
    bool IsStory = false;                            // the way back from a level to the lobby: the chef and the helpers still move
    bool WaitsForRevive = false;                     // lost, but another chance may still be taken; if false, revive events are ignored
    bool EnergyPaid = false;                         // for this try; a win gives it back
    bool HasEnded() const { return ended; }          // won, lost or left, and no further chance taken

    // Seconds. What is left of the level is AdditionalTime + CopyConfig.TimeOut - SceneTotalElapseTime.
    float SceneTotalElapseTime = 0, AdditionalTime = 0;

private:
    void Init(EnterGameParm& parm);
    void InitKitchen(Node& kitchen);
    void Listen();
    void PrepareHall();
    void PlayMapMusic();
    void OpenLobby();

    void OnGameEnd();
    void OnGameWin();
    void OnGameFail();
    void SuggestUpgrade();
    void OnGameReset();
    void PauseKitchen(bool paused);                  // also the HUD, hints and flying rewards; false: resumes them

    std::vector<Subscription> subscriptions;
    std::unique_ptr<LevelBoosts> boosts;
    float GameSpeedRatio = 1;
    bool covered = false;                            // by a window
    bool ended = false;                              // the result is decided; a second end changes nothing
};
