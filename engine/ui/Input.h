// What the player does with mouse, fingers and keys, frame by frame. A mouse is the first finger.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/PerRun.h"
#include "engine/core/Signal.h"

#include <string>
#include <vector>

enum class Key { Escape, Submit, Backspace, Delete, Left, Right, Up, Down, Home, End, Paste, Copy, Cut, SelectAll };

class Input : public Service<Input> {
public:
    enum class Phase { Began, Moved, Still, Ended };
    struct Touch {
        int finger;
        Vec2 position, movement;      // pixels, y down
        Phase phase;
    };

    // -- This frame; valid from the UI events on
    bool WentDown() const { return wentDown; }       // the primary button or first finger
    bool Held() const { return held; }
    bool Released() const { return released; }
    Vec2 Position() const { return position; }
    const std::vector<Touch>& Touches() const { return touches; }
    bool KeyWentDown(Key key) const;

    // The back key: all callbacks in the order added. Keep(Input::Instance().Back.Add([this] { Close(); }));
    Signal<> Back;
    // Typed text and keys, for whoever edits.
    Signal<const std::string&> Typed;
    Signal<Key> Pressed;
    void SetTyping(bool on);                          // shows or hides a screen keyboard where there is one

    // -- Where events come from: the window, or a test
    enum class Action { Down, Move, Up, Wheel };
    struct Event {
        Action action;
        int finger = 0;
        Vec2 position, wheel;
    };
    void Add(Event event) { events.push_back(event); }
    void AddKey(Key key) { keys.push_back(key); }
    void AddText(std::string text) { texts.push_back(std::move(text)); }

    // -- The frame's own calls
    void Poll();                                      // takes over what the window has seen
    void Step();                                      // sets this frame's state, then tells the pointers

private:
    std::vector<Event> events;
    std::vector<Key> keys, keysNow;
    std::vector<std::string> texts;
    std::vector<Touch> touches;
    Vec2 position;
    bool wentDown = false, held = false, released = false;
};
