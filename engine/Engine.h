// One run of the game: it owns the frame and everything that lives in it. Make one, fill the scene, then call Run or Frame.
#pragma once

#include "engine/core/EngineOptions.h"

#include <functional>

union SDL_Event;

class Engine {
public:
    explicit Engine(EngineOptions options = {});
    ~Engine();
    Engine(const Engine&) = delete;

    static Engine& Current();

    // Runs one frame, in which `seconds` pass.
    void Frame(float seconds);
    // Runs frames in real time, until the player or Quit ends the game.
    void Run();
    void Quit() { quitting = true; }

    // Called when the system reports such an event; other code and tests may, too.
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
    void OnEvent(const SDL_Event& event);
    void OnWindowEvent(uint8_t event);
    void TellPaused(bool before);

    std::function<void(float)> cover;
    bool quitting = false, paused = false, focused = true;
};
