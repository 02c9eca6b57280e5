// Links that lead into the game: "game://open?route=coupon&couponId=c1". They come from letters, from the command line, and from a
// second start of the program, which hands its link to the game that runs already.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/Signal.h"

#include <string>
#include <string_view>

class DeepLinks : public Service<DeepLinks> {
public:
    ~DeepLinks();

    static bool IsOne(std::string_view link);        // ours, no longer than a link should be, readable, and without control characters

    void Open(const std::string& link);              // is heard in the next step; what is no such link is not
    void Step();                                     // tells what was opened since the last one, here or by another start
    Signal<const std::string&> Opened;

    // Gives the link to the game that has this data folder. False when it does not answer.
    static bool HandOver(const std::string& link);

private:
    void Listen();

    std::vector<std::string> waiting;
    std::string place;                               // of the socket; empty before the first step
    int socket = -1;
};
