// One run of the game: it owns the frame and everything that lives in it. Make one, fill the scene, then Run or Frame.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

struct EngineOptions {
    std::string title = "Orlenta";
    std::string version = "1.0.0";     // what players read
    int versionCode = 1;               // rises with each release
    int width = 1334, height = 750;    // pixels of the window
    bool window = true;                // false: no display is needed; pictures are drawn all the same
    bool smooth = true;                // without a window: draw with OpenGL in software, else with SDL's own renderer
    bool sound = true;
    std::string data;                  // the player's files; empty = the usual folder
    std::string content;               // the packed content; empty = beside the program
};

class Engine {
public:
    explicit Engine(EngineOptions options = {});
    ~Engine();
    Engine(const Engine&) = delete;

    static Engine& Current();
    const EngineOptions& Options() const { return options; }

    // One frame that takes `seconds` of the game's time.
    void Frame(float seconds);
    // Frames at the speed of the real clock, until the player or Quit ends it.
    void Run();
    void Quit() { quitting = true; }

    // Life events; the window sends them, tests may too.
    void Focus(bool gained);
    void Pause(bool paused);           // no frames run while it is paused
    bool Paused() const { return paused || cover; }
    // Something of another program covers the game, which is paused: in place of each frame this gets the time that passes.
    // Taps reach what lies in front, and all that the scene shows is drawn, but nothing in it moves. An empty one ends it.
    void Cover(std::function<void(float seconds)> instead);
    bool Covered() const { return static_cast<bool>(cover); }
    bool Focused() const { return focused; }
    void LowMemory();

private:
    void TellPaused(bool before);

    EngineOptions options;
    std::function<void(float)> cover;
    bool quitting = false, paused = false, focused = true;
};
