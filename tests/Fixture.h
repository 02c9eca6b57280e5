// The base of all tests of the engine and the game: a fresh engine with a fixed clock and seed, an empty data folder, and touches
// like a player's. A test fails if a warning or error is logged that it didn't expect, or if nodes or routines are left at its end.
#pragma once

#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Scene.h"
#include "engine/ui/Input.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

class Fixture : public testing::Test {
protected:
    Fixture();
    ~Fixture() override;
    // Ends the program and starts it again, with the data that it has left or with another folder, and perhaps with other content.
    void Restart(const std::string& data = {}, const std::string& content = {});

    // -- Time
    void Frames(int count = 1, float seconds = 1 / 60.0f);
    void Play(float seconds);                                     // as many frames as that takes
    // Runs frames until `reached` is true; fails after `limit` seconds of the game's time.
    void Until(const std::function<bool()>& reached, float limit = 10);

    // -- Nodes and pictures
    Node& FromXml(const std::string& xml, Node* parent = nullptr);   // a template without a file
    Node& At(const std::string& path);                            // "Notice/Panel/CloseButton"; fails when there is none
    bool IsRedrawn();                                             // whether anything on the screen changes in the next half second
    void Picture(const std::string& file);                        // of the screen, into the folder that $PICTURES names
    void Picture(const std::string& file, Node& node, int width, int height);
    // On a phone, a tablet and a long phone: "a.png", "a-tablet.png", "a-long.png". labels.txt lists texts that are hard to read there.
    // With $PICTURES_IN=de in German; then tests that expect English words fail.
    void Pictures(const std::string& name);
    // With $FILM=/tmp, each test leaves a picture of every tenth of a second in which anything has changed, with the time as its name.

    // -- Touches like a player's, through the real hit tests. Each fails if something else would get the touch, and names it.
    static bool CanTap(Node& node);
    bool CanTap(const std::string& path);                         // the node exists, and nothing is in front of it
    void Tap(const std::string& path);
    void Tap(Node& node);
    void TapAt(Vec2 pixel, int frames = 3);                       // whatever is there
    void Press(Node& node);
    void Release();
    void Drag(Node& node, Vec2 by, int steps = 5);                // in canvas units, y up; presses and lets go
    void Wheel(Node& node, Vec2 by);
    void Type(const std::string& text);
    void Push(KeyPress press);

    // -- Log lines that must come, in any order; patterns as in gmock: testing::HasSubstr("no picture")
    void ExpectLog(testing::Matcher<const std::string&> line);
    void AllowLog(testing::Matcher<const std::string&> line);     // may come, any number of times

    std::string folder;                                           // this test's own data folder, empty at first
    std::unique_ptr<Engine> engine;

private:
    struct FilmRoll;

    std::unique_ptr<FilmRoll> film;
    std::vector<testing::Matcher<const std::string&>> expected, allowed;
    std::vector<std::string> logged;
    Log::Listener before;
    Vec2 finger;
};
