// The server's time. By it come the things that come once a day, begin and end the seasons, and count the days of what was paid for.
//
// Until the server has told it in this run nobody knows it, for anybody can set this device's clock. So it goes on from the moment
// at which the player's save was written last: it may be behind then, but never ahead. Whatever a new day brings, and whatever has
// ended meanwhile, waits by itself for the server's word, and nobody needs to ask whether that has come.
#pragma once

#include "engine/core/PerRun.h"

#include <cstdint>

class ServerClock : public Service<ServerClock> {
public:
    int64_t Now() const;                             // milliseconds since 1970
    bool IsTold() const { return told != 0; }
    bool Tell(uint64_t now);                         // the server has. False when that is no time
    int64_t Leap() const { return leap; }            // so far ahead of this clock was its first word

    // For what goes on without a server, presents and energy: when that does not answer, this device's clock has to do.
    int64_t Guess() const;
    void Miss() { silent = true; }                   // it was asked in vain
    bool IsAwaited() const { return !IsTold() && !silent; }   // at the beginning of a run

    // The save carries the time along, on whichever device it is opened next.
    void GoOnFrom(int64_t saved);
    int64_t ToSave() const;                          // 0: no server has ever told it

private:
    int64_t told = 0;                                // what the server has said last
    double toldAt = 0;                               // in seconds of this run
    int64_t leap = 0;
    int64_t begun = 0;                               // as far as the save knows: when this run began
    bool silent = false;
};
