#include "game/core/GameDay.h"

#include "engine/core/Clock.h"
#include "game/core/ServerClock.h"
#include "game/core/TimeUtils.h"

using GameDay::day, GameDay::hour;

int64_t GameDay::Now() { return ServerClock::Instance().Now(); }

int64_t GameDay::Guess(int64_t known) {
    const ServerClock& server = ServerClock::Instance();
    return server.IsAwaitingAnswer() ? std::max(server.Guess(), std::min(known, Clock::Instance().UtcNow())) : server.Guess();
}

int GameDay::Number(int64_t time) { return static_cast<int>(time / day); }

int GameDay::LocalNumber(int64_t time) { return Number(CommonUtils::ConvertToLocalTime(time).ToMilliseconds()); }

bool GameDay::IsToday(int64_t time) { return Number(Now()) == Number(time); }

int64_t GameDay::Midnight(int64_t time) { return Number(time) * day; }

int64_t GameDay::NextMidnight(int64_t time) { return Midnight(time) + day; }
