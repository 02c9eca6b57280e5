// Collects the quads of one picture and draws them with few calls: painter's order holds wherever quads overlap, and what
// does not overlap joins the run of its page.
#pragma once

#include "engine/core/Color.h"
#include "engine/core/Geometry.h"

#include <climits>
#include <vector>

class Page;
struct SDL_Renderer;

class Batches {
public:
    struct Vertex {
        float x, y;
        uint8_t r, g, b, a;
        float u, v;
        static Vertex At(Vec2 pixel, Color color, Vec2 onPage = {});
    };

    Batches();
    ~Batches();

    // Starts anew for a target of this size in pixels. `wholePixels` rounds the edges of upright quads, which the software
    // renderer needs: it leaves gaps otherwise.
    void Begin(int width, int height, bool wholePixels = false);
    // Only what lies inside is drawn; upright, in pixels.
    void SetClip(Rect pixels);
    Rect Clip() const { return clip; }

    // The next quads of this page lie inside `bounds` (pixels): one look-up for all of them, as for the letters of a text.
    void Cover(Page* page, const Rect& bounds);

    // Corners in pixels: lower left, lower right, upper right, upper left of the picture; `area` as in Sprite. A null page is
    // plain colour.
    void Quad(Page* page, const Vec2 (&corners)[4], const Rect& area, const Color& color);
    // An upright or placed part of a node: `box` in the node's space.
    void Box(Page* page, const Matrix& toPixels, const Rect& box, const Rect& area, const Color& color);
    // An upright one that is known in pixels; `low` is the upper left corner.
    void Upright(Page* page, const Rect& pixels, const Rect& area, const Color& color) {
        Vec2 low = pixels.low, high = pixels.high;
        Add(page, {{low.x, high.y}, high, {high.x, low.y}, low}, pixels, area, color);
    }
    // Free triangles, three vertices each, in pixels.
    void Triangles(Page* page, const std::vector<Vertex>& vertices);

    // A place in the order in which it is drawn.
    struct Place {
        int run;
        size_t vertex;
        auto operator<=>(const Place&) const = default;
    };
    static constexpr Place end{INT_MAX, 0};
    Place SameUpTo(const Batches& other) const;       // what is drawn before this is the same in both
    uint32_t Changed(Place to) const;                 // the last change of a page that is painted before this; see Page::Changes
    float Area(Place to) const;                       // pixels that are painted before this, counted each time

    void Submit(SDL_Renderer* renderer, Place from = {}, Place to = end) const;
    void Wait();                                      // until all its pages have been read
    bool operator==(const Batches& other) const;      // the same quads in the same order
    int Runs() const { return used; }                 // draw calls of this picture

private:
    struct Run {
        Page* page;
        Rect clip;
        bool quads;                                   // four vertices each; else three
        std::vector<Vertex> vertices;                 // only the first `count` are of this picture
        size_t count = 0;
        std::vector<Rect> unmarked;                   // where they lie, as far as the cells do not know it

        bool Like(const Run& other) const { return page == other.page && clip == other.clip && quads == other.quads; }
        Vertex* Take(size_t more) {
            if (count + more > vertices.size()) vertices.resize(std::max(vertices.size() * 2, count + more));
            count += more;
            return &vertices[count - more];
        }
    };
    struct Cells {
        int left, top, right, bottom;
    };
    Cells CellsOf(const Rect& bounds) const;
    void Add(Page* page, const Vec2 (&corners)[4], const Rect& bounds, const Rect& area, const Color& color);
    void Mark();
    int FindRun(Page* page, const Rect& bounds, bool quads);
    Run& RunFor(Page* page, const Rect& bounds, bool quads);

    std::vector<Run> runs;                            // their memory is used again in the next picture
    int used = 0;
    Rect clip, covered;
    Run* open = nullptr;                              // of the last Cover
    std::vector<int16_t> lastRun;                     // for each cell of the screen, the last run that touched it
    int columns = 0, rows = 0;
    bool wholePixels = false;
};
