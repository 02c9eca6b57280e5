/*
 * Plays vibration patterns on a game pad, one step at a time from the main loop. HapticsManager
 * turns a type or a duration into steps and hands them to the current Haptics service, on the
 * desktop PadHaptics. There, Play fills a queue, and PlayNext, which keeps posting itself, takes
 * the next step when the time of the current one is up. A new pattern replaces what is left of the
 * old one.
 */
#include "platform/Haptics.h"

#include "engine/core/Clock.h"
#include "engine/data/MainLoop.h"

#include <SDL.h>

#include <deque>

namespace {

// The first game pad that can vibrate. Only looked for when needed, as that takes a moment.
class PadHaptics : public Haptics {
public:
    ~PadHaptics() override {
        if (pad) SDL_JoystickClose(pad);
        if (begun) SDL_QuitSubSystem(SDL_INIT_JOYSTICK);
    }

    bool Available() override {
        if (pad && SDL_JoystickGetAttached(pad)) return true;
        if (!begun) begun = SDL_InitSubSystem(SDL_INIT_JOYSTICK) == 0;
        // The pad was unplugged. Its handle is closed and cleared before the search, so that
        // nothing closes it a second time.
        if (pad) SDL_JoystickClose(std::exchange(pad, nullptr));
        for (int i = 0; begun && i < SDL_NumJoysticks(); ++i) {
            pad = SDL_JoystickOpen(i);
            if (pad && SDL_JoystickHasRumble(pad)) return true;
            if (pad) SDL_JoystickClose(std::exchange(pad, nullptr));
        }
        return false;
    }

    void Play(const std::vector<Step>& wanted) override {
        if (!Available()) return;
        steps.assign(wanted.begin(), wanted.end());
        // Makes the current step count as over, so the new pattern starts at the next PlayNext. If
        // a chain of posted calls is already running, it picks up the new steps; a second chain
        // would take steps from the same queue.
        until = 0;
        if (!std::exchange(running, true)) PlayNext();
    }

private:
    // Runs each frame until all steps have been played.
    void PlayNext() {
        double now = Clock::Instance().RealTime();
        if (now >= until) {
            running = !steps.empty();
            if (!running) return;
            Step step = steps.front();
            steps.pop_front();
            until = now + static_cast<double>(step.milliseconds) / 1000;
            // Stretches 0 to 255 over the 16 bits that SDL expects: 255 * 257 = 65535, and 40 *
            // 257 = 10280.
            auto strength = static_cast<uint16_t>(step.strength * 257);
            // The pad can be gone in the middle of a pattern, when Available has closed it and
            // found no other.
            if (pad) SDL_JoystickRumble(pad, strength, strength, static_cast<uint32_t>(step.milliseconds));
        }
        // The call may come after this object has been destroyed, so it checks `self` before it
        // touches any member.
        MainLoop::Instance().Post([this, self = std::weak_ptr(alive)] {
            if (!self.expired()) PlayNext();
        });
    }

    SDL_Joystick* pad = nullptr;
    bool begun = false, running = false;
    std::shared_ptr<bool> alive = std::make_shared<bool>();   // expires with this object
    std::deque<Step> steps;                              // not played yet
    double until = 0;                                    // end of the current step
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

std::unique_ptr<Haptics> Haptics::Desktop() { return std::make_unique<PadHaptics>(); }

void HapticsManager::Init() { *active = true; }

void HapticsManager::Release() { *active = false; }

void HapticsManager::Vibrate(int64_t milliseconds) {
    if (*active) Haptics::Instance().Play({{milliseconds, heavy}});
}

void HapticsManager::Play(HapticTypes type) {
    // None is stopped here because an empty list of steps would cut off the pattern that is
    // playing.
    if (*active && type != HapticTypes::None) Haptics::Instance().Play(StepsOf(type));
}
