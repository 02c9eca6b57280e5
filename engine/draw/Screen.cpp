/*
 * Turns the tree of nodes into a picture in steps that need their order. Collect flattens the tree
 * into canvases, groups and masks, and does so again only when the scene's structure has changed;
 * Refresh then updates fading and clipping, and BuildAll has the graphics add their quads to a
 * Batches. Draw compares these with the Batches of the picture before and paints the changes over
 * it. Pictures for callers use the same lists and the same target texture, so they mark what was
 * kept as outdated. HitsAt reads the lists backwards, so that taps agree with what is seen.
 */
#include "engine/draw/Screen.h"

#include "engine/core/EngineOptions.h"
#include "engine/core/Layout.h"
#include "engine/core/Scene.h"
#include "engine/draw/Backdrop.h"
#include "engine/draw/Batches.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"

#include <SDL.h>

#include <numeric>

static constexpr float worldUnit = 100;   // canvas units

Screen::Screen() : batches(std::make_unique<Batches>()), last(std::make_unique<Batches>()), backdrop(std::make_unique<Backdrop>()) {
    const EngineOptions& options = EngineOptions::Current();
    // These sizes stay if there is no window, or if SDL can't tell how large its output is.
    size = {static_cast<float>(options.width), static_cast<float>(options.height)};
    windowWidth = options.width;
    windowHeight = options.height;
    window = options.window && Renderer::Get().window;
    if (!window) return;
    int width = 0, height = 0;   // the display may have more pixels than asked for, or less room
    if (SDL_GetRendererOutputSize(Renderer::Get().renderer, &width, &height) == 0) SetSize(width, height);
}

Screen::~Screen() {
    if (target) SDL_DestroyTexture(target);
}

void Screen::SetSize(int width, int height) {
    windowWidth = width;
    windowHeight = height;
    // The 0.01 keeps a product that falls just short of a whole number from losing a pixel.
    auto drawn = [this](int pixels) { return std::max(std::floor(static_cast<float>(pixels) * detail + 0.01f), 1.0f); };
    // In pixels of the picture, not of the window: a window of 800 x 1000 shows 800 x 600 with
    // bars of 200, and at a detail of 0.5 the picture is 400 x 300 and `bar` is 100.
    bar = static_cast<float>((height - PictureHeight()) / 2) * detail;
    Vec2 now{drawn(width), drawn(PictureHeight())};
    // Set before the return, because a window that only became taller keeps its picture size but
    // has new bars to paint.
    stale = true;
    if (now == size) return;
    size = now;
    // Fit needs the canvases that exist now, and after a picture of a single node the list holds
    // one without a Canvas.
    Collect();
    for (DrawnCanvas& drawn : canvases) Fit(*drawn.canvas);
}

int Screen::PictureHeight() const { return std::min(windowHeight, std::max(windowWidth * 3 / 4, 1)); }

void Screen::SetDetail(float part) {
    detail = std::clamp(part, 0.1f, 1.0f);
    SetSize(windowWidth, windowHeight);
}

void Screen::Fit(Canvas& canvas) {
    Node& node = canvas.Owner();
    if (canvas.override || (node.Parent() && node.Parent()->GetAbove<Canvas>())) return;
    node.SetScale(1 / worldUnit);
    // The height is fixed and the width follows the screen's shape: 1920 x 1080 gives about 1333 x
    // 750 units.
    node.SetSize({CanvasHeight * size.x / size.y, CanvasHeight});
}

// ---- The order of drawing

// World 0 is the middle of the screen.
Matrix Screen::ToPixels() const {
    // The screen is 750 / 100 = 7.5 world units high, so at 1080 pixels one unit takes 144. The
    // scale for y is negative because pixels count downwards.
    float scale = size.y / (CanvasHeight / worldUnit);
    return {{scale, 0}, {0, -scale}, {size.x / 2, size.y / 2}};
}

// Parents come before children, so children are drawn over them. The indices are passed by value:
// what a node changes holds for its own subtree and not for its siblings.
void Screen::Walk(Node& node, int canvas, int group, int mask) {
    if (!node.Active() || !node.Shown()) return;
    // A canvas or group also affects graphics on its own node, in whatever order they are; a mask affects only what is below.
    for (Component* component : node.Components()) {
        if (!component->reportedRunning) continue;
        if (component->role == Component::Role::Canvas) {
            auto* own = static_cast<Canvas*>(component);
            // With no canvas above it, one with override is left out together with everything
            // below.
            if (canvas < 0 && own->override) return;
            // A nested canvas without override gets no place of its own; its graphics join the
            // list of the canvas above.
            if (canvas < 0 || own->override) canvas = Begin(own, canvas);
        } else if (component->role == Component::Role::Group) {
            // The 1 and true are overwritten by Refresh before anything reads them.
            groups.push_back({static_cast<CanvasGroup*>(component), group, 1, true});
            group = static_cast<int>(groups.size()) - 1;
        }
    }
    int inner = mask;
    for (Component* component : node.Components()) {
        if (!component->reportedRunning || canvas < 0) continue;
        if (component->role == Component::Role::Graphic) {
            auto* graphic = static_cast<Graphic*>(component);
            // It gets `mask`, not `inner`, so a mask on the same node doesn't cut it. Two masks on
            // one node do cut each other.
            canvases[canvas].entries.push_back({graphic, group, mask, component->taps});
            // Kept as an index, since `canvases` may move in memory while the walk adds to it.
            if (graphic->cover) behind.emplace_back(canvas, graphic);
        } else if (component->role == Component::Role::Mask) {
            masks.push_back({static_cast<Mask*>(component), inner, {}});
            inner = static_cast<int>(masks.size()) - 1;
        }
    }
    for (Node* child : node.Children()) Walk(*child, canvas, group, inner);
}

int Screen::Begin(Canvas* canvas, int above) {
    DrawnCanvas& drawn = canvases.emplace_back();
    drawn.canvas = canvas;
    if (canvas) {
        // Without a layer name of its own, a canvas takes the layer of the one above it.
        drawn.layer = canvas->layer.empty() && above >= 0 ? canvases[above].layer : canvas->LayerIndex();
        drawn.order = canvas->Order();
    }
    if (!spare.empty()) {
        drawn.entries = std::move(spare.back());
        spare.pop_back();
    }
    return static_cast<int>(canvases.size()) - 1;
}

void Screen::ApplyBehind() {
    // Earlier entries are drawn further back. In A B C, moving C behind A gives C A B, and moving
    // A behind C gives B A C; the others keep their order. If the cover isn't in the same canvas,
    // the graphic stays where it is.
    for (auto [canvas, graphic] : behind) {
        std::vector<Entry>& entries = canvases[canvas].entries;
        auto placeOf = [&](const Graphic* wanted) { return std::ranges::find(entries, wanted, &Entry::graphic); };
        auto from = placeOf(graphic), to = placeOf(graphic->cover.Get());
        if (to == entries.end()) continue;
        if (to < from) std::rotate(to, from, from + 1);
        else std::rotate(from, from + 1, to);
    }
}

void Screen::Clear() {
    // Their memory is reused: allocating it again would take as long as all the rest.
    for (DrawnCanvas& drawn : canvases) {
        drawn.entries.clear();
        spare.push_back(std::move(drawn.entries));
    }
    canvases.clear();
    groups.clear();
    masks.clear();
    behind.clear();
}

void Screen::Collect() {
    Scene& scene = Scene::Instance();
    if (structure == scene.StructureVersion()) return;
    structure = scene.StructureVersion();
    Clear();
    for (Node* root : scene.Roots()) Walk(*root, -1, -1, -1);
    ApplyBehind();
    order.resize(canvases.size());
    std::iota(order.begin(), order.end(), 0);
    // Stable, so that canvases with equal layer and order stay in tree order, the later one in
    // front.
    std::stable_sort(order.begin(), order.end(), [this](int a, int b) {
        const DrawnCanvas &p = canvases[a], &q = canvases[b];
        return p.layer != q.layer ? p.layer < q.layer : p.order < q.order;
    });
}

// Works out what changes from frame to frame: where masks lie, and how much groups fade.
void Screen::Refresh(Vec2 target, const Matrix& toPixels) {
    for (Group& group : groups) {   // those above come first
        const Group* above = group.above >= 0 ? &groups[group.above] : nullptr;
        group.alpha = group.group->Alpha * (above ? above->alpha : 1);
        // One group with BlocksTaps off takes everything below it out of HitsAt, whatever the
        // groups further down say. Alpha multiplies in the same way: 0.5 within 0.5 gives 0.25.
        group.taps = group.group->BlocksTaps && (!above || above->taps);
    }
    for (MaskEntry& mask : masks) {
        // The mask above was worked out earlier in this loop, as Walk adds outer masks first. Each
        // one is cut to it, so a graphic needs to look at its innermost mask only.
        Rect within = mask.above >= 0 ? masks[mask.above].pixels : Rect{{}, target};
        mask.pixels = (toPixels * mask.mask->Owner().ToWorld()).MapBounds(mask.mask->Area()).Intersection(within);
    }
}

void Screen::BuildAll(Batches& out, const Matrix& toPixels) {
    // Begin must have run before, because its clip is taken here as the whole picture and put back
    // at the end.
    Rect whole = out.Clip();
    int cutBy = -1;
    for (int index : order)
        for (const Entry& entry : canvases[index].entries) {
            float alpha = entry.group >= 0 ? groups[entry.group].alpha : 1;
            if (alpha <= 0) continue;
            Matrix place = toPixels * entry.graphic->Owner().ToWorld();
            // Neighbours often share a mask, so the clip is set only when the mask changes.
            if (entry.mask != cutBy) {
                cutBy = entry.mask;
                out.SetClip(cutBy >= 0 ? masks[cutBy].pixels : whole);
            }
            // What lies outside the clip adds no quads, unless the graphic asks to be built
            // regardless.
            if (!entry.graphic->alwaysBuilds && !place.MapBounds(entry.graphic->Bounds()).Overlaps(out.Clip())) continue;
            Color color = entry.graphic->Tint();
            color.a *= entry.graphic->pale ? alpha / 2 : alpha;
            entry.graphic->Build(out, place, color);
        }
    out.SetClip(whole);
}

void Screen::Build(Batches& out) {
    Collect();
    out.Begin(static_cast<int>(size.x), static_cast<int>(size.y), Renderer::Get().software);
    const Matrix toPixels = ToPixels();
    Refresh(size, toPixels);
    BuildAll(out, toPixels);
}

// Paints over the last picture, which is still in the target.
static void PaintChanges(Backdrop& backdrop, const Batches& before, Batches& now) {
    for (const Rect& part : now.ChangesSince(before)) backdrop.Paint(now, part);
}

void Screen::Draw() {
    if (!window) return;
    Renderer& device = Renderer::Get();
    Build(*batches);
    // Pages first: a new one can have the address of a deleted one.
    if (std::exchange(pagesInWindow, Page::Changes()) == Page::Changes() && !stale && *batches == *last) return;
    if (std::exchange(stale, false)) {   // what was kept may be lost, too
        last->Forget();
        backdrop->Forget();
    }
    if (!shown) batches->Wait();   // the window opens with its first picture, which must be complete
    SDL_Rect picture{0, (windowHeight - PictureHeight()) / 2, windowWidth, PictureHeight()};
    int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
    batches->TakeTextures();
    backdrop->Update(*last, *batches, width, height);
    // SDL's own renderer paints everything anew in any case.
    bool keeps = (detail < 1 || !device.software) && MakeTarget(width, height);
    // The target keeps its picture from frame to frame, so painting the changes is enough. The
    // window's own buffer needn't survive SDL_RenderPresent and gets the whole target each time.
    if (keeps) {
        SDL_SetRenderTarget(device.renderer, target);
        PaintChanges(*backdrop, *last, *batches);
        SDL_SetRenderTarget(device.renderer, nullptr);
    }
    if (!std::exchange(shown, true)) SDL_ShowWindow(device.window);   // it stays black until the picture is painted into it
    // An earlier frame may have left the viewport of the other branch, and `picture` would then be
    // counted from its corner.
    SDL_RenderSetViewport(device.renderer, nullptr);
    SDL_SetRenderDrawColor(device.renderer, 61, 33, 18, 255);
    SDL_RenderClear(device.renderer);
    if (keeps) {
        // A smaller picture is smoothed as it is enlarged; at full detail pixels match one to one
        // and stay sharp.
        SDL_SetTextureScaleMode(target, detail < 1 ? SDL_ScaleModeLinear : SDL_ScaleModeNearest);
        SDL_RenderCopy(device.renderer, target, nullptr, &picture);
    } else {
        SDL_RenderSetViewport(device.renderer, &picture);
        PaintChanges(*backdrop, *last, *batches);
    }
    SDL_RenderPresent(device.renderer);
    // What was just shown becomes the one to compare with, and the older one is filled anew next
    // time.
    std::swap(batches, last);
}

// ---- Pictures

bool Screen::MakeTarget(int width, int height) {
    if (target && width == targetWidth && height == targetHeight) return true;
    if (target) SDL_DestroyTexture(target);
    target = SDL_CreateTexture(Renderer::Get().renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, width, height);
    // Copying it to the window then replaces the pixels there instead of blending with them.
    if (target) SDL_SetTextureBlendMode(target, SDL_BLENDMODE_NONE);
    targetWidth = width;
    targetHeight = height;
    // A new texture holds nothing of the last picture, so painting only the changes would leave
    // gaps. If creating it failed, the next call tries again, since `target` is null.
    last->Forget();
    return target;
}

Pixels Screen::Render(int width, int height, const std::function<void()>& paint) {
    SDL_Renderer* renderer = Renderer::Get().renderer;
    SDL_Texture* before = SDL_GetRenderTarget(renderer);
    Pixels pixels(width, height);
    // Without a target the result has the right size but is all zero, which means transparent.
    if (!MakeTarget(width, height)) return pixels;
    SDL_SetRenderTarget(renderer, target);
    paint();
    // Reads from the current target, so it must come before the old one is restored.
    SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.rgba.data(), width * 4);
    SDL_SetRenderTarget(renderer, before);
    return pixels;
}

Pixels Screen::Picture() {
    int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
    Layout::Now();
    Build(*batches);
    batches->Wait();
    batches->TakeTextures();
    backdrop->Update(*last, *batches, width, height);
    Pixels pixels = Render(width, height, [this] { PaintChanges(*backdrop, *last, *batches); });
    std::swap(batches, last);
    // The swap made this picture `last` though the window never showed it. Without this, Draw
    // could find nothing changed and leave the older picture there.
    stale = true;
    return pixels;
}

Pixels Screen::Picture(Node& node, int width, int height) {
    Vec2 whole{static_cast<float>(width), static_cast<float>(height)};
    Layout::Now();
    // Collects only this node and what is below, as if in a canvas; the next frame collects the whole scene again.
    structure = Scene::Instance().StructureVersion() - 1;
    Clear();
    // Canvas 0 has no Canvas behind it and collects the graphics. Since Walk starts inside it, a
    // canvas with override on the node is drawn, too.
    Begin(nullptr, -1);
    Walk(node, 0, -1, -1);
    ApplyBehind();
    order.resize(canvases.size());
    std::iota(order.begin(), order.end(), 0);
    batches->Begin(width, height, Renderer::Get().software);
    Rect area = node.Rect();
    Vec2 part = area.Size();
    // The tighter direction decides: a node of 200 x 100 in a picture of 400 x 400 is doubled to
    // 400 x 200 and centred. An empty rectangle keeps scale 1.
    float scale = part.x > 0 && part.y > 0 ? std::min(whole.x / part.x, whole.y / part.y) : 1;
    Vec2 middle = area.Center();
    Matrix inverse;
    if (node.ToWorld().Invert(inverse)) {
        // The inverse cancels the node's own position, turn and scale, so it appears upright and
        // fitted however it lies in the world. If it is scaled to nothing, there is no inverse and
        // nothing is built.
        Matrix place = Matrix{{scale, 0}, {0, -scale}, {whole.x / 2 - middle.x * scale, whole.y / 2 + middle.y * scale}} * inverse;
        Refresh(whole, place);
        BuildAll(*batches, place);
    }
    batches->Wait();
    batches->TakeTextures();
    Pixels pixels = Render(width, height, [this] {
        SDL_Renderer* renderer = Renderer::Get().renderer;
        SDL_SetRenderDrawColor(renderer, 0, 0, 0, 0);
        SDL_RenderClear(renderer);
        batches->Submit(renderer, {}, Batches::end, batches->Whole());
    });
    // The target now holds this node instead of the picture that `last` describes.
    last->Forget();
    pixels.DivideByAlpha();   // drawing onto a transparent target has multiplied the colours by alpha
    return pixels;
}

// ---- Points

Vec2 Screen::FromNode(const Node& node, Vec2 local) const { return (ToPixels() * node.ToWorld())(local); }

// `local` is left as it was if the result is false.
bool Screen::ToNode(const Node& node, Vec2 pixel, Vec2& local) const {
    Matrix inverse;
    if (!(ToPixels() * node.ToWorld()).Invert(inverse)) return false;
    local = inverse(pixel);
    return true;
}

// Looks at the rectangle's bounds alone: masks, fading and whether the node is shown don't count.
bool Screen::IsOnScreen(const Node& node) const {
    return (ToPixels() * node.ToWorld()).MapBounds(node.Rect()).Overlaps({{}, size});
}

std::vector<Screen::Hit> Screen::HitsAt(Vec2 pixel) {
    // Collect and Refresh run here as well, so the answer fits where things are now, even if no
    // frame was drawn since they moved.
    Collect();
    const Matrix toPixels = ToPixels();
    Refresh(size, toPixels);
    std::vector<Hit> hits;
    for (size_t i = order.size(); i-- > 0;) {
        DrawnCanvas& drawn = canvases[order[i]];
        if (!drawn.canvas->TakesTaps()) continue;
        for (size_t k = drawn.entries.size(); k-- > 0;) {
            const Entry& entry = drawn.entries[k];
            if (!entry.taps) continue;
            if (entry.group >= 0 && !groups[entry.group].taps) continue;
            if (entry.mask >= 0 && !masks[entry.mask].pixels.Contains(pixel)) continue;
            Matrix inverse;
            // The point is taken into the graphic's own coordinates, so Hit needs to know nothing
            // of turning or scaling. A graphic scaled to nothing can't be hit.
            if (!(toPixels * entry.graphic->Owner().ToWorld()).Invert(inverse)) continue;
            if (entry.graphic->Hit(inverse(pixel))) hits.push_back({entry.graphic, drawn.canvas});
        }
    }
    return hits;
}
