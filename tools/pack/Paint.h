// The steps that recipes are drawn with: pictures are layered, scaled, tinted and blurred.
#pragma once

#include "engine/core/Color.h"
#include "engine/draw/Pixels.h"

#include <SDL_ttf.h>

Pixels DrawText(TTF_Font* font, const std::string& text, Color color);   // empty if the font fails
void Overlay(Pixels& below, const Pixels& above, int x, int y);   // parts outside `below` are cut off
Pixels Scaled(const Pixels& picture, int width, int height);       // keeps edges crisp
Pixels Crop(const Pixels& picture, int x, int y, int width, int height);
// Gives transparent pixels next to a picture's edge the edge's colour, since scaling and rotating mix them in.
void SpreadEdges(Pixels& picture);
void Tint(Pixels& picture, Color color);                           // multiplies, so white takes the colour
void RemoveColor(Pixels& picture);                                 // turns it grey, by perceived brightness
void Fill(Pixels& picture, Color color);                           // in one colour, keeping only the shape
// The picture's shape in one colour, blurred over `reach` pixels; the result is larger by that much on each side.
Pixels ShadowOf(const Pixels& picture, int reach, Color color);
