// What the player does with mouse, fingers and keys, frame by frame. The mouse is finger 0.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/core/PerRun.h"
#include "engine/core/Signal.h"

#include <functional>
#include <string>
#include <vector>

struct SDL_Keysym;
union SDL_Event;
enum class Key { Escape, Submit, Backspace, Delete, Left, Right, Up, Down, Home, End, Paste, Copy, Cut, SelectAll };

struct KeyPress {
    KeyPress(Key key, bool shift = false, bool control = false) : key(key), shift(shift), control(control) {}
    Key key;
    bool shift, control;              // whether these were held with it
};

class Input : public Service<Input> {
public:
    enum class Phase { Began, Moved, Still, Ended };
    struct Touch {
        int finger;
        Vec2 position, movement;      // pixels, y down
        Phase phase;
    };

    // -- The state in this frame, set before UI events are sent. Of several fingers, the last one counts: a thumb may rest on the edge.
    bool WentDown() const { return wentDown; }
    bool Held() const { return held; }
    bool Released() const { return released; }
    bool WheelTurned() const { return wheelTurned; }
    Vec2 Position() const { return position; }
    const std::vector<Touch>& Touches() const { return touches; }   // the last one first
    bool KeyWentDown(Key key) const;

    // The back key, unless the player is writing in a field. Keep(Input::Instance().Back.Add([this] { Close(); }));
    Signal<> Back;
    // Typed text and keys, for input fields.
    Signal<const std::string&> Typed;
    Signal<const std::string&> Composed;              // unfinished text, as of a Chinese word: the next text replaces it
    Signal<KeyPress> Pressed;
    void SetTyping(bool on);                          // shows or hides a screen keyboard where there is one
    void SetTypingPlace(Vec2 top, Vec2 bottom);       // of the caret, in pixels: words to choose from are shown there

    // -- Events, which the window or a test adds
    enum class Action { Down, Move, Up, Wheel };
    struct Event {
        Action action;
        int finger = 0;
        Vec2 position, wheel;
    };
    void Add(Event event) { events.push_back(event); }
    void AddKey(KeyPress press) { keys.push_back(press); }
    void AddText(std::string text, bool composed = false) { texts.push_back({std::move(text), composed}); }

    // -- For the engine itself
    void Poll(const std::function<void(const SDL_Event&)>& others);   // adds the window's events; calls `others` with what isn't input
    static bool TapWaits();                           // whether a mouse button or finger has gone down or up since the last Poll
    void Step();                                      // sets this frame's state, then sends UI events
    bool Covered = false;                             // by something that isn't part of the game: it gets every tap, and uses KeyWentDown

private:
    struct Text {
        std::string text;
        bool composed;
    };
    void OnKeyDown(const SDL_Keysym& pressed, bool repeated);

    std::vector<Event> events;
    std::vector<KeyPress> keys, keysNow;
    std::vector<Text> texts;
    std::string unfinished, behind;                   // what is being composed, and what was typed behind it
    std::string left;                                 // what was unfinished when the player went elsewhere: it stays in its field
    std::vector<Touch> touches;
    Vec2 position;
    bool wentDown = false, held = false, released = false, wheelTurned = false;
    bool hidesKeyboard = false;                       // as soon as nothing is held any more
};
