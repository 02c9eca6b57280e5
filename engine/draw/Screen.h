// What the player sees: the window, the order in which things are drawn, and pictures of them.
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
    void SetDetail(float part);                     // draws only this part of the window's pixels each way, and stretches them

    // Screen points are pixels with y down, as the mouse reports them.
    Vec2 FromNode(const Node& node, Vec2 local) const;
    bool ToNode(const Node& node, Vec2 pixel, Vec2& local) const;     // false when the point cannot be mapped
    bool Sees(const Node& node) const;              // its rectangle meets the screen

    // All graphics under a point that take taps, front to back: inside every mask, on canvases and in groups that take taps.
    struct Hit {
        Graphic* graphic;
        Canvas* canvas;
    };
    std::vector<Hit> HitsAt(Vec2 pixel);

    // Pictures inside this call, also without a display. Layout and texts are brought up to date first.
    Pixels Picture();
    Pixels Picture(Node& node, int width, int height);   // the node's rectangle, fitted in; the rest is transparent

    // -- The frame's own calls
    void Fit(Canvas& canvas);                       // to the screen, unless it lies in another one
    void Build(Batches& batches);                   // all quads of the screen, not drawn
    void Draw();                                    // into the window, when something differs from what it shows
    bool HasWindow() const { return window; }
    void Uncovered() { stale = true; }              // the window has lost what it showed
    Vec2 FromWindow(Vec2 part) const { return {part.x * size.x, part.y * (size.y + 2 * bar) - bar}; }   // a place in it, 0 to 1

private:
    struct Entry {
        Graphic* graphic;
        int group, mask;
        bool taps;                                  // so that ray casts look at the few that matter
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
    struct Drawn {                                  // a canvas with a place of its own
        Canvas* canvas = nullptr;
        int layer = 0, order = 0;
        std::vector<Entry> entries;
    };

    void Clear();
    int Begin(Canvas* canvas, int above);           // its index; null for a picture of a node alone
    void Collect();
    void Walk(Node& node, int canvas, int group, int mask);   // with what is above it; -1 = none
    void Tuck();                                    // puts what is drawn behind another picture in its place
    void Refresh(Vec2 target, const Matrix& toPixels);
    void BuildAll(Batches& batches, const Matrix& toPixels);
    bool MakeTarget(int width, int height);
    Matrix ToPixels() const;                        // from the world
    Pixels Render(int width, int height, const std::function<void()>& paint);

    Vec2 size;
    float bar = 0;                                  // pixels above and below the picture
    float detail = 1;
    int widthAsked = 0, heightAsked = 0;
    bool window = false, shown = false;
    bool stale = true;                              // the window shows something else than the last picture
    std::vector<Drawn> canvases;                    // in tree order
    std::vector<std::vector<Entry>> spare;
    std::vector<int> order;                         // their indices, back to front
    std::vector<Group> groups;
    std::vector<MaskEntry> masks;
    std::vector<std::pair<int, Graphic*>> behind;   // with their canvas
    uint32_t structure = 0;
    std::unique_ptr<Batches> batches, last;         // what is being drawn, and what was drawn before
    std::unique_ptr<Backdrop> backdrop;
    uint32_t pagesInWindow = 0;                     // their changes up to then
    SDL_Texture* target = nullptr;                  // of the last picture; the next one is often as large
    int targetWidth = 0, targetHeight = 0;
};
