// The graphics device behind everything that is drawn. Only engine/draw sees it.
#pragma once

struct SDL_Renderer;
struct SDL_Window;

// Opened on first use, as the engine's options say. Never closed, since that unloads the drivers, and each test would load them again.
struct Renderer {
    SDL_Window* window = nullptr;       // null without a display
    SDL_Renderer* renderer = nullptr;
    bool software = false;              // SDL's own renderer: edges are jagged, but it works everywhere

    static Renderer& Get();
};
