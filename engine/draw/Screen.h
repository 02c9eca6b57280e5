// Draws everything that the player sees, in the right order, into the window or a picture.
#pragma once

#include "engine/core/Node.h"
#include "engine/core/PerRun.h"
#include "engine/draw/Pixels.h"

#include <functional>

class Backdrop;
class Batches;
class Canvas;
class CanvasGroup;
class Graphic;
class Mask;
struct SDL_Texture;

class Screen : public Service<Screen> {
public:
    static constexpr float CanvasHeight = 750;      // units; 100 of them are one world unit

    Screen();
    ~Screen();

    Vec2 Size() const { return size; }              // of the picture, in pixels; never higher than 4:3
    void SetSize(int width, int height);            // of the window; one that is too high gets bars above and below
    void SetDetail(float part);                     // draws at this fraction of the window's width and height, and enlarges that

    // Screen points are pixels of the picture with y down, as in Input.
    Vec2 FromNode(const Node& node, Vec2 local) const;
    bool ToNode(const Node& node, Vec2 pixel, Vec2& local) const;     // false if the node is scaled to nothing
    bool IsOnScreen(const Node& node) const;        // whether its rectangle overlaps the screen

    // All graphics at a point that take taps, from front to back, if masks, groups and canvas let them.
    struct Hit {
        Graphic* graphic;
        Canvas* canvas;
    };
    std::vector<Hit> HitsAt(Vec2 pixel);

    // Draw a picture at once, also without a display. Layouts are brought up to date first.
    Pixels Picture();
    Pixels Picture(Node& node, int width, int height);   // only the node, scaled to fit; the rest is transparent

    // -- For the engine itself
    void Fit(Canvas& canvas);                       // gives it the screen's size, unless it is in another one or has Override
    void Build(Batches& batches);                   // collects all quads of the screen without drawing them
    void Draw();                                    // into the window, if it shows something else
    bool HasWindow() const { return window; }
    bool Shown() const { return shown; }            // whether the window has opened
    void OnExposed() { stale = true; }              // it has lost what was painted
    Vec2 FromWindow(Vec2 part) const { return {part.x * size.x, part.y * (size.y + 2 * bar) - bar}; }   // `part`: 0 to 1 in the window

private:
    struct Entry {
        Graphic* graphic;
        int group, mask;
        bool taps;                                  // copied here to make HitsAt fast
    };
    struct Group {
        CanvasGroup* group;
        int above;
        float alpha;
        bool taps;
    };
    struct MaskEntry {
        Mask* mask;
        int above;
        Rect pixels;
    };
    struct DrawnCanvas {                            // a canvas with its own place in the drawing order
        Canvas* canvas = nullptr;
        int layer = 0, order = 0;
        std::vector<Entry> entries;
    };

    void Clear();
    int Begin(Canvas* canvas, int above);           // returns its index; `canvas` is null for a picture of a single node
    void Collect();
    void Walk(Node& node, int canvas, int group, int mask);   // with the indices of what is above it; -1 = none
    void ApplyBehind();                             // moves graphics to where SetBehind wants them
    void Refresh(Vec2 target, const Matrix& toPixels);
    void BuildAll(Batches& batches, const Matrix& toPixels);
    bool MakeTarget(int width, int height);
    Matrix ToPixels() const;                        // from world units
    int PictureHeight() const;                      // in pixels of the window, which may have bars above and below
    Pixels Render(int width, int height, const std::function<void()>& paint);

    Vec2 size;
    float bar = 0;                                  // pixels above and below the picture
    float detail = 1;
    int windowWidth = 0, windowHeight = 0;
    bool window = false, shown = false;
    bool stale = true;                              // the window doesn't show the last picture
    std::vector<DrawnCanvas> canvases;              // in tree order
    std::vector<std::vector<Entry>> spare;
    std::vector<int> order;                         // indices of `canvases`, back to front
    std::vector<Group> groups;
    std::vector<MaskEntry> masks;
    std::vector<std::pair<int, Graphic*>> behind;   // those with SetBehind, and their canvas
    uint32_t structure = 0;
    std::unique_ptr<Batches> batches, last;         // what is being drawn, and what was drawn before
    std::unique_ptr<Backdrop> backdrop;
    uint32_t pagesInWindow = 0;                     // Page::Changes when it was last drawn
    SDL_Texture* target = nullptr;                  // of the last picture; the next one often has the same size
    int targetWidth = 0, targetHeight = 0;
};
