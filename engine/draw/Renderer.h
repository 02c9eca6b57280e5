// The graphics device behind everything that is drawn. Only the engine sees it.
#pragma once

struct SDL_Renderer;
struct SDL_Window;

// Opened on first use, as the engine's options say. Never closed: that unloads drivers, which each test would load again.
struct Renderer {
    SDL_Window* window = nullptr;       // null if the game isn't shown in one
    SDL_Renderer* renderer = nullptr;
    bool software = false;              // SDL's own: jagged edges, but works everywhere

    static Renderer& Get();
    static int RefreshRate();           // of the display that the window is on, in Hz; 0 if it isn't known
};
