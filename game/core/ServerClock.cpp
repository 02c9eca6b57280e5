#include "game/core/ServerClock.h"

#include "engine/core/Clock.h"
#include "game/core/DebugFlags.h"

static int64_t Played() { return static_cast<int64_t>(Clock::Instance().RealTime() * 1000); }

// Once the server has told its time, the game itself counts on from there, in a way that the player cannot change.
int64_t ServerClock::ToSave() const {
    if (HasServerTime()) return serverTime + static_cast<int64_t>((Clock::Instance().Uptime() - serverTimeAt) * 1000);
    return savedStart ? savedStart + Played() : 0;
}

int64_t ServerClock::Now() const {
    int64_t known = ToSave();
    return (known ? known : Clock::Instance().UtcNow()) + DebugFlags::Current().TimeAhead;
}

int64_t ServerClock::Guess() const { return HasServerTime() || !silent ? Now() : std::max(Now(), Clock::Instance().UtcNow()); }

static bool IsTime(uint64_t sent) { return sent > 0 && sent <= 253'402'300'799'999; }   // the end of the year 9999

bool ServerClock::SetServerTime(uint64_t now) {
    if (!IsTime(now)) return false;                  // the next answer may be valid
    if (!HasServerTime()) leap = static_cast<int64_t>(now) + DebugFlags::Current().TimeAhead - Now();
    serverTime = static_cast<int64_t>(now);
    serverTimeAt = Clock::Instance().Uptime();
    return true;
}

void ServerClock::ContinueFrom(int64_t saved) {
    if (IsTime(static_cast<uint64_t>(saved))) savedStart = std::max(savedStart, saved - Played());
}
