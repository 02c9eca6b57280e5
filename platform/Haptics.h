// Vibration of the phone; on the desktop, of a game pad.
#pragma once

#include "platform/PlatformService.h"

#include <cstdint>
#include <vector>

enum class HapticTypes { Selection, Success, Warning, Failure, Light, Medium, Heavy, None };

class Haptics : public PlatformService<Haptics> {
public:
    struct Step {
        int64_t milliseconds;
        int strength;                // 0 to 255; 0 is a pause
    };
    virtual bool Available() = 0;
    virtual void Play(const std::vector<Step>& steps) = 0;

    static std::unique_ptr<Haptics> Desktop();
};

// Does nothing before Init and after Release.
namespace HapticsManager {

void Init();
void Release();
void Vibrate(int64_t milliseconds);
void Play(HapticTypes type);

}  // namespace HapticsManager
