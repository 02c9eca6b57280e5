// One step of a guide in a level: where it points, and when it is over.
#pragma once

#include "engine/core/Geometry.h"
#include "game/config/GameGuideTables.h"

class LevelCollection;
struct GuideGameEvent;
enum class GGTouchMaskEnum;

class GGStepExecutor {
public:
    // All of them outlive it.
    GGStepExecutor(const GGStep& step, LevelCollection& level, const GuideGameEvent& trigger);

    // In the world; none when that is not there now, or when it points at nothing.
    std::optional<Vec2> Target() const;
    bool TapsInHole() const;                                // it ends with a tap on what it points at
    bool HasLostTarget() const { return StepInfo.HoleBindType != GGHoleBindTypeEnum::None && !Target(); }

    void Wait(float seconds) { StartTimestamp += seconds; }   // they do not count
    bool IsFinished() const;
    void OnGameEvent(GGEventTypeEnum type, int param);
    void OnTouchMaskEvent(GGTouchMaskEnum touch);

private:
    bool IfPassDuration() const;                     // taps count already
    bool HasFood() const;                            // it waits for one that is in the chef's hands
    bool HoldsBurnt() const;                         // he has something for the bin

    const GGStep& StepInfo;
    LevelCollection& level;
    const GuideGameEvent& trigger;
    double StartTimestamp;
    bool IsStepFinished = false;
};
