// Delayed work, as routines for a component to run: Run(CommonUtils::DelayWork(0.5f, [this] { Hide(); })).
#pragma once

#include "engine/core/Routine.h"

namespace CommonUtils {

Routine DelayWork(float delayTime, std::function<void()> action);             // seconds of game time
Routine DelayFrameWork(int frameCount, std::function<void()> action);         // 0: at once
Routine EndOfFrameWork(std::function<void()> action);                         // after drawing

}  // namespace CommonUtils
