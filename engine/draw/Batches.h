// Collects the quads of one picture and draws them with few calls: those of the same page together in a "run", as long as quads that
// overlap keep their order.
#pragma once

#include "engine/core/Color.h"
#include "engine/core/Geometry.h"

#include <climits>
#include <vector>

class Page;
struct SDL_Renderer;
struct SDL_Texture;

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

    // Starts a new picture for a target of this size in pixels. `wholePixels` rounds the edges of upright quads, which the
    // software renderer needs: it leaves gaps otherwise.
    void Begin(int width, int height, bool wholePixels = false);
    // From now on, only what is inside this rectangle is drawn.
    void SetClip(Rect pixels);
    Rect Clip() const { return clip; }
    Rect Whole() const { return whole; }

    // The next quads of this page will be inside `bounds` (pixels), like the letters of a text: so their run is looked up only once.
    void OpenRun(Page* page, const Rect& bounds);

    // Corners in pixels: lower left, lower right, upper right, upper left of the picture; `area` as in Sprite. Without a page it has
    // a plain colour.
    void Quad(Page* page, const Vec2 (&corners)[4], const Rect& area, const Color& color);
    // Adds a rectangle that is given in a node's space.
    void Box(Page* page, const Matrix& toPixels, const Rect& box, const Rect& area, const Color& color);
    // Adds an upright rectangle that is given in pixels; `low` is its upper left corner.
    void Upright(Page* page, const Rect& pixels, const Rect& area, const Color& color) {
        Vec2 low = pixels.low, high = pixels.high;
        Add(page, {{low.x, high.y}, high, {high.x, low.y}, low}, pixels, area, color);
    }
    // Free triangles, three vertices each, in pixels.
    void Triangles(Page* page, const std::vector<Vertex>& vertices);

    // A place in the drawing order.
    struct Place {
        int run;
        size_t vertex;
        auto operator<=>(const Place&) const = default;
    };
    static constexpr Place end{INT_MAX, 0};
    Place SameUpTo(const Batches& other) const;       // everything drawn before this place is the same in both
    uint32_t LastChange(Place to) const;              // the last change of the pages that are drawn before `to`; see Page::Changes
    float Area(Place to) const;                       // number of pixels drawn before `to`; those drawn twice count twice

    void TakeTextures();                              // of all pages that have been read by now; Submit draws only these

    // The parts of the screen, in pixels, that don't look as in `before`: everything if that has been forgotten.
    std::vector<Rect> ChangesSince(const Batches& before);
    void Forget() { looks.clear(); }                  // its picture was lost
    Place SeenFrom(const Rect& part) const;           // what is drawn before this place can't be seen in this part

    void Submit(SDL_Renderer* renderer, Place from, Place to, const Rect& part) const;   // draws what lies in this part
    void Wait();                                      // until all its pages have been read
    bool operator==(const Batches& other) const;      // the same quads in the same order
    int Runs() const { return used; }                 // draw calls of this picture; the software renderer needs more

private:
    struct Run {
        Page* page;
        SDL_Texture* texture;
        Rect clip;
        bool quads;                                   // four vertices each; else three
        std::vector<Vertex> vertices;                 // only the first `count` are of this picture
        size_t count = 0;
        std::vector<Rect> unmarked;                   // bounds that aren't in `lastRun` yet

        bool Matches(const Run& other) const { return page == other.page && clip == other.clip && quads == other.quads; }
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
    Rect CellAt(int column, int row) const;
    void Add(Page* page, const Vec2 (&corners)[4], const Rect& bounds, const Rect& area, const Color& color);
    void Mark();
    void Look();
    int FindRun(Page* page, const Rect& bounds, bool quads);
    Run& RunFor(Page* page, const Rect& bounds, bool quads);

    std::vector<Run> runs;                            // only `used` are of this picture; others keep their memory
    int used = 0;
    Rect whole, clip, covered;
    Run* open = nullptr;                              // the run for the last OpenRun
    std::vector<int16_t> lastRun;                     // for each cell of the screen, the last run that touched it
    std::vector<size_t> looks;                        // for each cell, a number that stands for all that is drawn there
    std::vector<Place> fronts;                        // for each cell, where what can be seen there begins
    int columns = 0, rows = 0;
    bool wholePixels = false;
};
