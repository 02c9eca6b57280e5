#include "game/core/QualityManager.h"

#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/draw/Screen.h"

COMPONENT(QualityManager)

PerRun<bool> QualityManager::IsSDTexture;

void QualityManager::Created() {
    // What a device does not tell is 0.
    const Device& device = Device::Instance();
    bool slow = device.frequency != 0 && device.frequency < 1250;
    bool small = device.memory != 0 && device.memory < 1200;
    *IsSDTexture = slow || small;
    Clock::Instance().SetTargetFrameRate(*IsSDTexture ? 30 : 60);
    constexpr Vec2 enough{956, 538};   // pixels
    Screen& screen = Screen::Instance();
    if (*IsSDTexture) screen.SetDetail(std::max(enough.x / screen.Size().x, enough.y / screen.Size().y));
}
