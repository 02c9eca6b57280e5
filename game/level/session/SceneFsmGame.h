// The restaurant scene: builds it, runs the levels in it, and tells everybody what happens.
#pragma once

#include "game/boot/FsmState.h"

class SceneFsmGame : public FsmState {
public:
    SceneFsmGame();
    void Enter(SceneParm parm) override;             // an EnterGameParm, with what the loading screen has prepared
    void Exit() override;

    void Pause();                                    // only while a level runs
    void Resume();
    void SetSpeedRatio(float ratio);
    float GetSpeedRatio() const;

    std::shared_ptr<LevelCollection> lvCollection;
    bool IsStart = false, IsPause = false;           // a level runs; it stands still

    // Seconds. What is left of the level is AdditionalTime + CopyConfig.TimeOut - SceneTotalElapseTime.
    float SceneTotalElapseTime = 0, AdditionalTime = 0;
};
