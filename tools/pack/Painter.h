// Draws pictures from recipes. All lengths are canvas units; two pixels are drawn for each.
//
// A recipe is one of
//   {"emoji":"🍔","size":64}                     a colour emoji in a square
//   {"svg":"<path d='…'/>","size":[44,22]}       the inside of an SVG picture; no text, filters, masks or clip paths. "room":2
//                                                adds units around it: what will be turned needs them, or its edge gets rough
//   {"size":[128,96],"fill":"#fff6e6"}           a box; "corner":40 rounds it (half the size makes a circle), "edge":[8,"#fff"]
//                                                lies inside it, "fill":["#8ede5a","#4fb52f"] runs from top to bottom
//   {"picture":"star"}                           another picture of the same atlas, scaled if "size" is given
//   {"layers":[…],"size":[64,64]}                several of these, the first at the back, each moved from the middle by
//                                                its "at":[right,up]
// and may have
//   "tint":"#7b4a2a"                             white takes this colour
//   "tone":"#b9784a"                             it becomes grey, and the grey takes this colour
//   "paint":"#e6d3b8"                            only its shape stays, in this colour
//   "shadow":[6,14,"#5b3a2940"]                  units it falls down, how far it is soft, colour
//   "pivot":[0.5,0]                              where it hangs and turns, from the lower left in parts of its size
// and, for the whole picture,
//   "slice":48 or [left,bottom,right,top]        the edges that keep their size when it is stretched
// Shadows and layers that reach out of the size lie outside the rectangle of the node that shows the picture.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/draw/Pixels.h"
#include "tools/pack/Members.h"

#include <array>

struct Picture {
    std::string name;
    Pixels pixels;
    int margin = 0;                  // pixels on each side that lie outside its size
    Vec2 pivot{0.5f, 0.5f};
    std::array<float, 4> edges{};    // left, bottom, right, top in units, without the margin
};

class Painter {
public:
    static constexpr int PixelsPerUnit = 2;
    static constexpr int MaxSide = 2044;   // of a picture with its shadow

    explicit Painter(Faults& faults);
    ~Painter();

    // None when the recipe is wrong, which is then among the faults.
    std::optional<Picture> Draw(const Members& recipes, const Member& recipe);
    std::vector<Picture> DrawAll(const Members& recipes);

private:
    struct Font;
    struct Job;

    Faults& faults;
    std::unique_ptr<Font> emoji;
};
