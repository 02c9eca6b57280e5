// Keeps a picture of what doesn't change at the back of the screen, like a kitchen's wall or the whole scene behind a window. Each
// frame copies it instead of drawing everything again.
#pragma once

#include "engine/draw/Batches.h"

struct SDL_Texture;

class Backdrop {
public:
    Backdrop() = default;
    Backdrop(const Backdrop&) = delete;
    ~Backdrop();

    // Compares two successive pictures, and updates the backdrop. Call this before setting the render target, since it uses its own.
    void Update(const Batches& before, const Batches& now, int width, int height);
    // Draws this part of the new picture into the current target.
    void Paint(const Batches& now, const Rect& part);
    void Forget() { painted = {}; }          // the texture has lost its content

private:
    bool MakeTexture(int width, int height);

    SDL_Texture* texture = nullptr;
    int width = 0, height = 0;
    Batches::Place painted{};                // the texture holds everything that is drawn before this
    Batches::Place still = Batches::end;     // nothing before this has changed in the last few pictures
    int pictures = 0;
    uint32_t changed = 0;                    // last change of the pages in it; see Page::Changes
};
