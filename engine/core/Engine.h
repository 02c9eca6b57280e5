// One run of the game: it owns the frame and everything that lives in it. Make one, fill the scene, then call Run or Frame.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

struct EngineOptions {
    std::string title = "Orlenta";
    std::string version = "1.0.0";     // as players see it
    int versionCode = 1;               // rises with each release
    int width = 1334, height = 750;    // pixels of the window
    bool window = true;                // false: no display is needed; only Screen::Picture draws
    bool smooth = true;                // without a window: true draws with OpenGL in software, false with SDL's own renderer
    bool sound = true;
    std::string data;                  // folder of the player's files; empty = that in ORLENTA_DATA, or the usual one
    std::string content;               // folder of the packed content; empty = beside the program
};

class Engine {
public:
    explicit Engine(EngineOptions options = {});
    ~Engine();
    Engine(const Engine&) = delete;

    static Engine& Current();
    const EngineOptions& Options() const { return options; }

    // Runs one frame, in which `seconds` pass.
    void Frame(float seconds);
    // Runs frames in real time, until the player or Quit ends the game.
    void Run();
    void Quit() { quitting = true; }

    // Input calls these when the system reports such an event; other code and tests may, too.
    void Focus(bool gained);
    void Pause(bool paused);           // no frames run while it is paused
    bool Paused() const { return paused || cover; }
    // Pauses the game while something that isn't part of it, like an advert, covers it. Each frame then only calls `instead` with the
    // time that has passed. The scene is still drawn and takes taps, but nothing in it moves. {} ends this.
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
