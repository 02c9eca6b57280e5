// Sends the player to a screen of another program: an advert, a purchase, a sign-in, a share sheet. The game is told to pause and stands
// still, and only that screen takes taps. When it closes, the game is told to resume, and one frame later it gets the result.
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

// The sheet that replaces that screen on the desktop.
struct AwaySheet {
    std::string Title;                  // a text, or a term to translate; the same for EndTitle, Choices and Done
    std::string EndTitle;               // title after the countdown; empty: stays the same
    std::vector<std::string> Choices;   // one button for each
    std::string Done;                   // what the tapped button says for a second before the sheet closes; empty: it closes at once
    std::string Text, Picture;          // more about it; Picture is the path of a file
    float Countdown = 0;                // in seconds, shown on the sheet
};

struct AwayResult {
    int choice = -1;                    // -1: closed without a choice
    float seconds = 0;                  // how long it was open
};

class Away : public Service<Away> {
public:
    // `done` is called once, later. If a sheet is already open, the new one waits until it has closed.
    void Leave(AwaySheet sheet, std::function<void(const AwayResult&)> done);

private:
    struct Visit {
        AwaySheet sheet;
        std::function<void(const AwayResult&)> done;
    };
    void Open();
    void Step(float seconds);
    void Choose(int choice, Label& words);
    void Return(int choice);

    std::deque<Visit> visits;           // the first one is on the screen
    Ref<Node> shown;
    Ref<Label> title, countdown;
    float open = 0;                     // seconds
    int chosen = -1;                    // while its button says that it is done
    float closesAt = 0;
};
