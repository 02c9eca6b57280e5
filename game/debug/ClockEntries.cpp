// Moves the game's idea of the server's time, on which days, seasons and waiting times depend. The server itself keeps its own time.
#include "game/core/DebugFlags.h"
#include "game/core/GameDay.h"
#include "game/core/TimeUtils.h"
#include "game/debug/DebugMenu.h"
#include "game/net/APIManager.h"

static void MoveClock(int64_t milliseconds) {
    DebugFlags::Current().TimeAhead += milliseconds;
    DebugMenu::Tell("It is " + TimeSpanExtensions::GetDateTimeString(GameDay::Now() / 1000) + " UTC");
}

static constexpr int64_t minute = 60'000;
static const DebugArea clocks("Clock", {
    {"What time is it?", [] { MoveClock(0); }},
    {"Minutes later", "minutes", [](int minutes) { MoveClock(minutes * minute); }},
    {"Days later", "days", [](int days) { MoveClock(days * GameDay::day); }},
    {"Just before midnight", [] { MoveClock(GameDay::NextMidnight(GameDay::Now()) - GameDay::Now() - 10'000); }},
    {"Back to the real time", [] { MoveClock(-DebugFlags::Current().TimeAhead); }},
    {"Ask the server for the time", [] { APIManager::Instance().HeartBeat([] { MoveClock(0); }); }},
});
