// The server's time. It decides when daily things are due again, when seasons begin and end, and how long purchases last.
//
// This device's clock cannot be trusted, since the player can change it. So until the server has told its time in this run, the clock goes
// on from when the player's save was last written: it may be behind then, but never ahead. New days and endings are just delayed until the
// server answers, and callers need not check whether it has. Only if no server has ever told its time, this device's clock counts.
#pragma once

#include "engine/core/PerRun.h"

#include <cstdint>

class ServerClock : public Service<ServerClock> {
public:
    int64_t Now() const;                             // milliseconds since 1970
    bool HasServerTime() const { return serverTime != 0; }
    bool SetServerTime(uint64_t now);                // called with the server's time; returns false if that is not valid
    int64_t Leap() const { return leap; }            // how far ahead of this clock the server's first answer was, in ms

    // For presents and energy, which go on without a server: if it does not answer, this device's clock is used.
    int64_t Guess() const;
    void NoteNoAnswer() { silent = true; }           // the server did not answer
    bool IsAwaitingAnswer() const { return !HasServerTime() && !silent; }   // the first answer of this run is still to come

    // The save carries the time along, to whichever device it is opened on next.
    void ContinueFrom(int64_t saved);
    int64_t ToSave() const;                          // 0 if no server has ever told the time

private:
    int64_t serverTime = 0;                          // the server's last answer; 0 if there is none
    double serverTimeAt = 0;                         // when it came, in seconds of this run
    int64_t leap = 0;
    int64_t savedStart = 0;                          // the server's time at the start of this run, as far as the save knows it
    bool silent = false;
};
