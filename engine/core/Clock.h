// The game's time. Other code asks the system only to measure real time that has passed. Tests set it.
#pragma once

#include "engine/core/PerRun.h"

#include <cstdint>

class Clock : public Service<Clock> {
public:
    float Delta() const { return delta; }             // seconds of this frame, scaled
    float RealDelta() const { return realDelta; }     // the same, unscaled
    double Time() const { return time; }              // seconds since the start, scaled
    double RealTime() const { return realTime; }
    float Scale() const { return scale; }
    void SetScale(float value) { scale = value < 0 ? 0 : value; }
    int64_t Frame() const { return frame; }

    // Seconds, for measuring how long work takes: it advances within a frame, too. Nothing in the game may depend on it.
    static double Steady();
    // Seconds since the machine started, also while the game is paused or the machine sleeps. The player can't change them, so they
    // continue the server's time between its messages. After SetUtc they advance with the frames only.
    double Uptime() const;

    int64_t UtcNow() const;                           // milliseconds since 1970
    int UtcOffset(int64_t utc) const;                 // seconds that local time is ahead of UTC at that moment

    int TargetFrameRate() const { return targetFrameRate; }
    void SetTargetFrameRate(int value) { if (value > 0) targetFrameRate = value; }

    // From now on UTC moves with the frames only, and local time is `offset` seconds ahead.
    void SetUtc(int64_t utc, int offset = 0);

    // Called once a frame. A stall counts as 0.3 s at most, or all food would be burnt after it.
    void Advance(float seconds);

private:
    bool HasFixedUtc() const { return fixedUtc >= 0; }

    float delta = 0, realDelta = 0, scale = 1;
    double time = 0, realTime = 0;
    int64_t frame = 0;
    int targetFrameRate = 60;
    int64_t fixedUtc = -1;
    double fixedAt = 0;
    int fixedOffset = 0;
};
