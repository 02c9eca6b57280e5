#include "platform/Haptics.h"

namespace {

struct NoHaptics : Haptics {
    bool Available() override { return false; }
    void Play(const std::vector<Step>&) override {}
};

constexpr int light = 40, medium = 120, heavy = 255;

std::vector<Haptics::Step> StepsOf(HapticTypes type) {
    switch (type) {
        case HapticTypes::Selection:
        case HapticTypes::Light: return {{20, light}};
        case HapticTypes::Medium: return {{40, medium}};
        case HapticTypes::Heavy: return {{80, heavy}};
        case HapticTypes::Success: return {{20, light}, {20, 0}, {80, heavy}};
        case HapticTypes::Warning: return {{80, heavy}, {20, 0}, {40, medium}};
        case HapticTypes::Failure: return {{40, medium}, {20, 0}, {40, medium}, {20, 0}, {80, heavy}, {20, 0}, {20, light}};
        case HapticTypes::None: break;
    }
    return {};
}

PerRun<bool> active;

}  // namespace

std::unique_ptr<Haptics> Haptics::Desktop() { return std::make_unique<NoHaptics>(); }

void HapticsManager::Init() { *active = true; }

void HapticsManager::Release() { *active = false; }

void HapticsManager::Vibrate(int64_t milliseconds) {
    if (*active) Haptics::Instance().Play({{milliseconds, heavy}});
}

void HapticsManager::Play(HapticTypes type) {
    if (*active && type != HapticTypes::None) Haptics::Instance().Play(StepsOf(type));
}
