/*
 * Asks the device once whether it is weak, then derives picture size, frame rate and screen detail
 * from that single flag.
 */
#include "game/core/QualityManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Sprite.h"

COMPONENT(QualityManager)

PerRun<bool> QualityManager::IsSDTexture;

void QualityManager::Created() {
    *IsSDTexture = Device::Instance().IsWeak();
    HalvePages(*IsSDTexture);
    Clock::Instance().SetTargetFrameRate(*IsSDTexture ? 30 : 60);
    constexpr Vec2 enough{956, 538};   // pixels
    Screen& screen = Screen::Instance();
    // The larger ratio keeps both sides at or above `enough`: 1912 x 1345 gives 0.5.
    if (*IsSDTexture) screen.SetDetail(std::max(enough.x / screen.Size().x, enough.y / screen.Size().y));
}
