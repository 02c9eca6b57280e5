/*
 * Draws a node into a picture of 128 x 128 pixels and gives it to SDL as the window's icon.
 */
#include "engine/draw/WindowIcon.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/Screen.h"

#include <SDL.h>

void ShowAsIcon(Node& node) {
    if (!Screen::Instance().HasWindow()) return;
    Pixels icon = Screen::Instance().Picture(node, 128, 128);
    // The surface only borrows the pixels, so `icon` must outlive it.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.rgba.data(), icon.width, icon.height, 32, icon.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(Renderer::Get().window, surface);
    SDL_FreeSurface(surface);
}
