// The player leaves the game for a screen of another program: an advert, a purchase, a sign-in, a share sheet. The game hears
// that it is paused, and stands still; only that screen takes taps; then the game hears that it goes on, and in the frame after
// that it gets the result.
//
//     Away::Instance().Leave({.Title = "Sign in as", .Choices = {"Anna", "Ben"}}, [](const AwayResult& result) { ... });
#pragma once

#include "engine/core/Node.h"
#include "engine/core/PerRun.h"

#include <deque>
#include <functional>
#include <string>
#include <vector>

class Label;

// What stands for that screen on this machine.
struct AwaySheet {
    std::string Title;                  // words, or a term: like those of the choices
    std::string Over;                   // the title once the countdown has run out, if that changes
    std::vector<std::string> Choices;   // a button for each
    std::string Text, Picture;          // what it is about; the picture is a file
    float Countdown = 0;                // seconds that are shown running out
};

struct AwayResult {
    int choice = -1;                    // -1: it was closed
    float seconds = 0;                  // that it was open
};

class Away : public Service<Away> {
public:
    // Answered once, later. A second sheet waits for the first one's end.
    void Leave(AwaySheet sheet, std::function<void(const AwayResult&)> done);

private:
    struct Visit {
        AwaySheet sheet;
        std::function<void(const AwayResult&)> done;
    };
    void Open();
    void Step(float seconds);
    void Return(int choice);

    std::deque<Visit> visits;           // the first one is shown
    Ref<Node> shown;
    Ref<Label> title, countdown;
    float open = 0;                     // seconds
};
