#include "game/core/DelayUtils.h"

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

}  // namespace CommonUtils
