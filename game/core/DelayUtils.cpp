#include "game/core/DelayUtils.h"

#include "engine/core/Clock.h"

#include <algorithm>

namespace CommonUtils {

Routine DelayWork(float delayTime, std::function<void()> action) {
    if (!action) co_return;
    co_await Seconds(delayTime);
    action();
}

Routine DelayFrameWork(int frameCount, std::function<void()> action) {
    if (!action) co_return;
    if (frameCount > 0) co_await Frames(frameCount);
    action();
}

Routine EndOfFrameWork(std::function<void()> action) {
    if (!action) co_return;
    co_await EndOfFrame();
    action();
}

Routine IntervalWork(float duration, std::function<void(float)> updateAction, std::function<void()> endAction, float delay) {
    if (delay > 0) co_await Seconds(delay);
    double start = Clock::Instance().Time();
    for (float progress = 0; progress < 1; co_await NextFrame()) {
        progress = std::min(static_cast<float>((Clock::Instance().Time() - start) / std::max(duration, 0.001f)), 1.0f);
        updateAction(progress);
    }
    if (endAction) endAction();
}

}  // namespace CommonUtils
