// Work for later, as routines of the component that starts them: Run(CommonUtils::DelayWork(0.5f, [this] { Hide(); })).
#pragma once

#include "engine/core/Routine.h"

namespace CommonUtils {

Routine DelayWork(float delayTime, std::function<void()> action);             // seconds of game time
Routine DelayFrameWork(int frameCount, std::function<void()> action);         // 0: at once
Routine EndOfFrameWork(std::function<void()> action);                         // after drawing

// Tells `updateAction` how much of `duration` has gone, from 0 to exactly 1, then runs `endAction` in the next frame.
Routine IntervalWork(float duration, std::function<void(float)> updateAction, std::function<void()> endAction = {}, float delay = 0);

}  // namespace CommonUtils
