// The graphics device behind everything that is drawn. Only engine/draw sees it.
#pragma once

struct SDL_Renderer;
struct SDL_Window;

// Opened on first use as the engine's options say, and never closed: closing unloads drivers that tests open again and again.
struct Renderer {
    SDL_Window* window = nullptr;       // none without a display
    SDL_Renderer* renderer = nullptr;
    bool software = false;              // SDL's own: jagged, but needs nothing

    static Renderer& Get();
};
