// One step of a guide in a level: where it points, and when it is over.
#pragma once

#include "engine/core/Geometry.h"
#include "game/config/GameGuideTables.h"

class LevelCollection;
struct GuideGameEvent;
enum class GGTouchMaskEnum;

class GGStepExecutor {
public:
    // All arguments must outlive the executor.
    GGStepExecutor(const GGStep& step, LevelCollection& level, const GuideGameEvent& trigger);

    // The world position that the step points at; none if the target isn't there now, or if the step has none.
    std::optional<Vec2> Target() const;
    bool EndsWithTap() const;                               // a tap in its hole or on the candy button ends it
    bool HasLostTarget() const { return stepInfo.HoleBindType != GGHoleBindTypeEnum::None && !Target(); }

    void Wait(float seconds) { startTimestamp += seconds; }   // this time doesn't count
    bool IsFinished() const;
    void OnGameEvent(GGEventTypeEnum type, int param);
    void OnTouchMaskEvent(GGTouchMaskEnum touch);

private:
    bool IfPassDuration() const;                     // enough time has passed for taps to count
    bool HasFood() const;                            // the step waits for a food that the chef already holds
    bool HoldsBurnt() const;                         // the chef holds something burnt

    const GGStep& stepInfo;
    LevelCollection& level;
    const GuideGameEvent& trigger;
    double startTimestamp;
    bool isStepFinished = false;
};
