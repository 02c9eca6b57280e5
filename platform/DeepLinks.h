// Links that open something in the game: "game://open?route=coupon&couponId=c1". They come from letters, from the command line, and from a
// second start of the program, which passes its link to the game that is already running.
#pragma once

#include "engine/core/PerRun.h"
#include "engine/core/Signal.h"

#include <string>
#include <string_view>

class DeepLinks : public Service<DeepLinks> {
public:
    ~DeepLinks();

    static bool IsValid(std::string_view link);      // a link into the game: not too long, valid UTF-8, no spaces or control characters

    void Open(const std::string& link);              // sends Opened in the next step; ignores invalid links
    void Step();                                     // sends Opened for each link from Open since the last step, and for one from HandOver
    Signal<const std::string&> Opened;

    // Passes the link to the running game that uses this data folder. Returns false if there is none or the link is invalid.
    static bool HandOver(const std::string& link);

private:
    void Listen();

    std::vector<std::string> waiting;
    std::string socketPath;                          // empty before the first step
    int socket = -1;
};
