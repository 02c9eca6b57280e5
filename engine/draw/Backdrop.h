// What stands still at the back of the screen is painted once and copied from then on: the wall of a kitchen with all that hangs
// on it, or the whole scene behind a window.
#pragma once

#include "engine/draw/Batches.h"

struct SDL_Texture;

class Backdrop {
public:
    Backdrop() = default;
    Backdrop(const Backdrop&) = delete;
    ~Backdrop();

    // Of two pictures that follow each other. Called before the target of the new one is chosen, since this paints into its own.
    void Follow(const Batches& before, const Batches& now, int width, int height);
    // All of the new picture, from the paper up, into the target.
    void Paint(const Batches& now);

private:
    bool MakeRoom(int width, int height);

    SDL_Texture* texture = nullptr;
    int width = 0, height = 0;
    Batches::Place painted{};                // it holds what is drawn before this; at the start, nothing
    Batches::Place still = Batches::end;     // what has not changed in the last few pictures
    int pictures = 0;
    uint32_t changed = 0;                    // its pages, for the last time
};
