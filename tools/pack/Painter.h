// Draws pictures from recipes. All lengths are canvas units, and each unit is drawn with two pixels.
//
// A recipe is one of
//   {"emoji":"🍔","size":64}                     a colour emoji in a square
//   {"svg":"<path d='…'/>","size":[44,22]}       the inside of an SVG picture; no text, styles, filters, masks or clip paths. "room":2
//                                                adds a margin in units: a picture to be rotated needs it for smooth edges, and
//                                                one of "layers" for what reaches beyond its size, which is cut off otherwise
//   {"size":[128,96],"fill":"#fff6e6"}           a box; "corner":40 rounds it (half the size makes a circle), "edge":[8,"#fff"]
//                                                is drawn inside it, "fill":["#8ede5a","#4fb52f"] is a gradient, top to bottom
//   {"picture":"star"}                           another picture of the same atlas, scaled if "size" is given
//   {"from":"Export/…/food.json:cheese"}         a picture of another atlas; not in "layers", and with nothing else
//   {"layers":[…],"size":[64,64]}                several of these, from back to front, each moved from the middle by
//                                                its "at":[right,up]
// and may have
//   "tint":"#7b4a2a"                             multiplies with this colour, so that white becomes it
//   "tone":"#b9784a"                             turns it grey, then tints it with this colour
//   "paint":"#e6d3b8"                            fills its shape with this colour
//   "shadow":[6,14,"#5b3a2940"]                  units it is moved down, units it is blurred, colour
//   "pivot":[0.5,0]                              point by which it is placed and rotated: from the lower left, in parts of its size
// and, for the whole picture,
//   "slice":48 or [left,bottom,right,top]        edges that keep their size when the picture is stretched
//   "part":1                                     only other recipes use it, so it takes no room in the atlas
//   "alone":1                                    has a page of its own: for one of many pictures of which few are seen at once
// Shadows and layers may reach beyond "size". They then lie outside the rectangle of the node that shows the picture.
#pragma once

#include "engine/core/Geometry.h"
#include "engine/draw/Pixels.h"
#include "tools/pack/Members.h"

#include <array>

struct Picture {
    std::string name;
    Pixels pixels;
    int margin = 0;                  // pixels on each side that are outside its size
    Vec2 pivot{0.5f, 0.5f};
    std::array<float, 4> edges{};    // left, bottom, right, top; in units, without the margin
    bool alone = false;              // on a page of its own
};

class Painter {
public:
    static constexpr int PixelsPerUnit = 2;
    static constexpr int MaxSide = 2044;   // pixels, of a picture with its shadow

    explicit Painter(Faults& faults);
    ~Painter();

    // Nullopt if the recipe is wrong; this adds a fault.
    std::optional<Picture> Draw(const Members& recipes, const Member& recipe);
    std::vector<Picture> DrawAll(const Members& recipes);

private:
    struct Font;
    struct Job;

    Faults& faults;
    std::unique_ptr<Font> emoji;
};
