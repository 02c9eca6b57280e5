// What recipes are drawn with: pictures laid over each other, scaled, tinted and blurred.
#pragma once

#include "engine/core/Color.h"
#include "engine/draw/Pixels.h"

struct _TTF_Font;

Pixels Written(_TTF_Font* font, const std::string& text, Color color);   // none when the font cannot
void LayOver(Pixels& below, const Pixels& above, int x, int y);   // parts outside are cut off
Pixels Scaled(const Pixels& picture, int width, int height);       // each new pixel is made from all that it covers
Pixels Cut(const Pixels& picture, int x, int y, int width, int height);
// Gives what is transparent beside a picture's edge the edge's colour: a smaller or turned picture mixes them.
void SpreadEdges(Pixels& picture);
void Tint(Pixels& picture, Color color);                           // multiplies, so white takes the colour
void RemoveColor(Pixels& picture);                                 // as bright as the eye takes it
void Fill(Pixels& picture, Color color);                           // keeps only the shape
// The picture's shape in one colour, softened over `reach` pixels, with that much room added on each side.
Pixels ShadowOf(const Pixels& picture, int reach, Color color);
