/*
 * Keeps a scaled and an unscaled time that advance once a frame. UTC, the local offset and uptime
 * come from the system until SetUtc fixes them; from then on they depend only on the frames.
 */
#include "engine/core/Clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>

int64_t Clock::UtcNow() const {
    // With a fixedUtc of 1000 and 0.25 s of frames since SetUtc, this gives 1250.
    if (HasFixedUtc()) return fixedUtc + std::llround((realTime - fixedAt) * 1000);
    using namespace std::chrono;
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

int Clock::UtcOffset(int64_t utc) const {
    if (HasFixedUtc()) return fixedOffset;
    std::time_t seconds = static_cast<std::time_t>(utc / 1000);
    std::tm local{};
    localtime_r(&seconds, &local);
    return static_cast<int>(local.tm_gmtoff);
}

void Clock::SetUtc(int64_t utc, int offset) {
    fixedUtc = utc;
    fixedAt = realTime;
    fixedOffset = offset;
}

void Clock::Advance(float seconds) {
    // The lower bound keeps both times from running backwards.
    realDelta = std::clamp(seconds, 0.0f, 0.3f);
    delta = realDelta * scale;
    realTime += realDelta;
    time += delta;
    ++frame;
}

double Clock::Uptime() const {
    if (HasFixedUtc()) return realTime;
    std::timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

double Clock::Steady() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}
