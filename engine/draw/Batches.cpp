#include "engine/draw/Batches.h"

#include "engine/draw/SolidParts.h"
#include "engine/draw/Sprite.h"

#include <SDL.h>

#include <cstring>
#include <future>
#include <map>

static constexpr int cell = 32;   // pixels

Batches::Batches() = default;
Batches::~Batches() = default;

void Batches::Begin(int width, int height, bool round) {
    used = 0;
    wholePixels = round;
    open = nullptr;
    columns = width / cell + 1;
    rows = height / cell + 1;
    lastRun.assign(static_cast<size_t>(columns) * rows, -1);
    looks.clear();
    whole = {{0, 0}, {static_cast<float>(width), static_cast<float>(height)}};
    clip = whole;
}

void Batches::SetClip(Rect pixels) {
    clip = pixels;
    open = nullptr;
}

void Batches::OpenRun(Page* page, const Rect& bounds) {
    open = &RunFor(page, bounds, true);
    covered = bounds;
}

Batches::Cells Batches::CellsOf(const Rect& bounds) const {
    auto column = [&](float x) { return std::clamp(static_cast<int>(x) / cell, 0, columns - 1); };
    auto row = [&](float y) { return std::clamp(static_cast<int>(y) / cell, 0, rows - 1); };
    return {column(bounds.low.x), row(bounds.low.y), column(bounds.high.x), row(bounds.high.y)};
}

Rect Batches::CellAt(int column, int row) const {
    Vec2 low{static_cast<float>(column * cell), static_cast<float>(row * cell)};
    return Rect{low, low + Vec2{cell, cell}}.Intersection(whole);
}

// Brings `lastRun` up to date, which many pictures never need.
void Batches::Mark() {
    for (int i = 0; i < used; ++i) {
        for (const Rect& bounds : runs[i].unmarked) {
            Cells cells = CellsOf(bounds);
            for (int y = cells.top; y <= cells.bottom; ++y)
                for (int x = cells.left; x <= cells.right; ++x) {
                    int16_t& last = lastRun[static_cast<size_t>(y) * columns + x];
                    last = std::max(last, static_cast<int16_t>(i));
                }
        }
        runs[i].unmarked.clear();
    }
}

// The last run of this page, kind and clip, if nothing that is drawn after it comes near `bounds`; else -1.
int Batches::FindRun(Page* page, const Rect& bounds, bool ofQuads) {
    auto fits = [&](const Run& run) { return run.page == page && run.quads == ofQuads && run.clip == clip; };
    int newest = used - 1;
    while (newest >= 0 && !fits(runs[newest])) --newest;
    if (newest < 0 || newest == used - 1) return newest;
    Mark();
    Cells cells = CellsOf(bounds);
    for (int y = cells.top; y <= cells.bottom; ++y)
        for (int x = cells.left; x <= cells.right; ++x)
            if (lastRun[static_cast<size_t>(y) * columns + x] > newest) return -1;
    return newest;
}

Batches::Run& Batches::RunFor(Page* page, const Rect& bounds, bool ofQuads) {
    if (open && open->page == page && open->quads == ofQuads && bounds.low.x >= covered.low.x && bounds.low.y >= covered.low.y &&
        bounds.high.x <= covered.high.x && bounds.high.y <= covered.high.y)
        return *open;
    open = nullptr;
    int found = FindRun(page, bounds, ofQuads);
    if (found < 0) {
        found = used++;
        if (found == static_cast<int>(runs.size())) runs.emplace_back();
        Run& fresh = runs[found];
        fresh.page = page;
        fresh.texture = nullptr;
        fresh.clip = clip;
        fresh.quads = ofQuads;
        fresh.count = 0;
        fresh.unmarked.clear();
    }
    runs[found].unmarked.push_back(bounds);
    return runs[found];
}

// SDL rejects a whole call if rounding has moved a single coordinate outside the page.
static float OnPage(float part) { return std::clamp(part, 0.0f, 1.0f); }

static uint8_t ToByte(float part) { return static_cast<uint8_t>(std::lrint(std::clamp(part, 0.0f, 1.0f) * 255)); }

Batches::Vertex Batches::Vertex::At(Vec2 pixel, Color color, Vec2 onPage) {
    return {pixel.x, pixel.y, ToByte(color.r), ToByte(color.g), ToByte(color.b), ToByte(color.a), onPage.x, onPage.y};
}

void Batches::Quad(Page* page, const Vec2 (&corners)[4], const Rect& area, const Color& color) {
    // SDL's own renderer multiplies a turned picture's area by its place on the page. For large ones that overflows: it shows other
    // pictures of the page, or crashes. So they are painted in quarters.
    constexpr float largest = 400 * 400;
    Vec2 right = corners[1] - corners[0], up = corners[3] - corners[0];
    if (wholePixels && std::abs(right.x * up.y - right.y * up.x) > largest) {
        auto corner = [&](float x, float y) { return Lerp(Lerp(corners[0], corners[1], x), Lerp(corners[3], corners[2], x), y); };
        auto place = [&](float x, float y) { return Vec2{std::lerp(area.low.x, area.high.x, x), std::lerp(area.high.y, area.low.y, y)}; };
        for (float x : {0.0f, 0.5f})
            for (float y : {0.0f, 0.5f}) {
                Vec2 low = place(x, y + 0.5f), high = place(x + 0.5f, y);
                Quad(page, {corner(x, y), corner(x + 0.5f, y), corner(x + 0.5f, y + 0.5f), corner(x, y + 0.5f)}, {low, high}, color);
            }
        return;
    }
    Rect bounds{corners[0], corners[0]};
    for (int i = 1; i < 4; ++i) bounds.Include(corners[i]);
    Add(page, corners, bounds, area, color);
}

void Batches::Add(Page* page, const Vec2 (&corners)[4], const Rect& bounds, const Rect& area, const Color& color) {
    if (color.a <= 0 || bounds.Empty() || !bounds.Overlaps(clip)) return;
    float left = OnPage(area.low.x), top = OnPage(area.low.y), right = OnPage(area.high.x), bottom = OnPage(area.high.y);
    uint8_t r = ToByte(color.r), g = ToByte(color.g), b = ToByte(color.b), a = ToByte(color.a);
    Vertex* made = RunFor(page, bounds, true).Take(4);
    made[0] = {corners[0].x, corners[0].y, r, g, b, a, left, bottom};
    made[1] = {corners[1].x, corners[1].y, r, g, b, a, right, bottom};
    made[2] = {corners[2].x, corners[2].y, r, g, b, a, right, top};
    made[3] = {corners[3].x, corners[3].y, r, g, b, a, left, top};
}

void Batches::Box(Page* page, const Matrix& toPixels, const Rect& box, const Rect& area, const Color& color) {
    if (toPixels.x.y != 0 || toPixels.y.x != 0)
        return Quad(page, {toPixels(box.low), toPixels({box.high.x, box.low.y}), toPixels(box.high), toPixels({box.low.x, box.high.y})}, area, color);
    // Most boxes are upright: two corners say it all.
    Vec2 low = toPixels(box.low), high = toPixels(box.high);
    if (wholePixels) {
        low = {static_cast<float>(std::lrint(low.x)), static_cast<float>(std::lrint(low.y))};
        high = {static_cast<float>(std::lrint(high.x)), static_cast<float>(std::lrint(high.y))};
    }
    Rect bounds{{std::min(low.x, high.x), std::min(low.y, high.y)}, {std::max(low.x, high.x), std::max(low.y, high.y)}};
    Add(page, {low, {high.x, low.y}, high, {low.x, high.y}}, bounds, area, color);
}

static Rect BoundsOf(const Batches::Vertex* vertices, size_t corners) {
    Rect bounds{{vertices->x, vertices->y}, {vertices->x, vertices->y}};
    for (size_t i = 1; i < corners; ++i) bounds.Include({vertices[i].x, vertices[i].y});
    return bounds;
}

void Batches::Triangles(Page* page, const std::vector<Vertex>& vertices) {
    if (vertices.empty()) return;
    Rect bounds = BoundsOf(vertices.data(), vertices.size());
    if (!bounds.Overlaps(clip)) return;
    Vertex* made = RunFor(page, bounds, false).Take(vertices.size());
    for (Vertex vertex : vertices) {
        vertex.u = OnPage(vertex.u);
        vertex.v = OnPage(vertex.v);
        *made++ = vertex;
    }
}

// SDL's own renderer paints triangles ten times slower than boxes.
static bool PaintBox(SDL_Renderer* renderer, SDL_Texture* texture, const Batches::Vertex* quad) {
    const Batches::Vertex &low = quad[0], &high = quad[2];
    if (low.y != quad[1].y || low.x != quad[3].x || high.x != quad[1].x || high.y != quad[3].y) return false;
    auto whole = [](float value) { return static_cast<int>(std::lround(value)); };
    SDL_Rect to{whole(std::min(low.x, high.x)), whole(std::min(low.y, high.y)), whole(std::abs(high.x - low.x)), whole(std::abs(high.y - low.y))};
    if (!texture) {
        SDL_SetRenderDrawColor(renderer, low.r, low.g, low.b, low.a);
        SDL_RenderFillRect(renderer, &to);
        return true;
    }
    int width = 0, height = 0;                       // not the page's size: its texture may be halved
    SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
    Vec2 sheet{static_cast<float>(width), static_cast<float>(height)};
    SDL_Rect from{whole(low.u * sheet.x), whole(high.v * sheet.y), whole((high.u - low.u) * sheet.x), whole((low.v - high.v) * sheet.y)};
    if (from.w <= 0 || from.h <= 0) return false;
    SDL_SetTextureColorMod(texture, low.r, low.g, low.b);
    SDL_SetTextureAlphaMod(texture, low.a);
    int flip = (high.x < low.x ? SDL_FLIP_HORIZONTAL : 0) | (low.y < high.y ? SDL_FLIP_VERTICAL : 0);
    if (flip) SDL_RenderCopyEx(renderer, texture, &from, &to, 0, nullptr, static_cast<SDL_RendererFlip>(flip));
    else SDL_RenderCopy(renderer, texture, &from, &to);
    return true;
}

void Batches::Wait() {
    std::map<Page*, std::future<void>> reading;   // in parallel, on all cores
    for (int i = 0; i < used; ++i) {
        Page* page = runs[i].page;
        if (page && !page->Loaded() && !reading.contains(page)) reading[page] = std::async(std::launch::async, [page] { page->Wait(); });
    }
}

bool Batches::operator==(const Batches& other) const {
    auto same = [](const Run& a, const Run& b) {
        return a.Matches(b) && a.count == b.count &&
               (a.count == 0 || std::memcmp(a.vertices.data(), b.vertices.data(), a.count * sizeof(Vertex)) == 0);
    };
    return used == other.used && std::equal(runs.begin(), runs.begin() + used, other.runs.begin(), same);
}

Batches::Place Batches::SameUpTo(const Batches& other) const {
    for (int i = 0; i < std::min(used, other.used); ++i) {
        const Run &a = runs[i], &b = other.runs[i];
        if (!a.Matches(b)) return {i, 0};
        size_t corners = a.quads ? 4 : 3;
        size_t both = std::min(a.count, b.count);
        size_t same = 0;
        while (same < both && std::memcmp(&a.vertices[same], &b.vertices[same], corners * sizeof(Vertex)) == 0) same += corners;
        if (same < std::max(a.count, b.count)) return {i, same};
    }
    return {std::min(used, other.used), 0};
}

uint32_t Batches::LastChange(Place to) const {
    uint32_t last = 0;
    for (int i = 0; i < used && Place{i, 0} < to; ++i) {
        if (runs[i].page) last = std::max(last, runs[i].page->LastChange());
    }
    return last;
}

float Batches::Area(Place to) const {
    float area = 0;
    for (int i = 0; i < used && i <= to.run; ++i) {
        const Run& run = runs[i];
        size_t count = i < to.run ? run.count : to.vertex;
        for (size_t quad = 0; run.quads && quad < count; quad += 4) {
            Vec2 seen = BoundsOf(&run.vertices[quad], 4).Intersection(run.clip).Size();
            area += std::max(seen.x, 0.0f) * std::max(seen.y, 0.0f);
        }
    }
    return area;
}

void Batches::TakeTextures() {
    // Each page is asked once: the worker can finish it at any moment, and its earlier runs would stay unseen.
    std::map<Page*, SDL_Texture*> taken;
    for (int i = 0; i < used; ++i) {
        if (!runs[i].page) continue;
        auto [at, first] = taken.try_emplace(runs[i].page);
        if (first) at->second = runs[i].page->Texture();
        runs[i].texture = at->second;
    }
}

// Whether nothing behind this quad is seen in `box`.
static bool Covers(const Batches::Vertex* quad, const SolidParts* solid, const Rect& box) {
    const Batches::Vertex &low = quad[0], &high = quad[2];
    if (low.a != 255 || low.y != quad[1].y || low.x != quad[3].x) return false;
    if (!solid) return true;
    auto onPage = [&](Vec2 at) {
        return Vec2{std::lerp(low.u, high.u, (at.x - low.x) / (high.x - low.x)), std::lerp(low.v, high.v, (at.y - low.y) / (high.y - low.y))};
    };
    Rect area{onPage(box.low), onPage(box.low)};
    area.Include(onPage(box.high));
    return solid->Cover(area);
}

// Works out `looks` and `fronts`. The same quads in another order are a change, too.
void Batches::Look() {
    looks.assign(lastRun.size(), 0);
    fronts.assign(lastRun.size(), {});
    constexpr size_t spread = 0x9e3779b97f4a7c15;
    for (int i = 0; i < used; ++i) {
        const Run& run = runs[i];
        size_t state = run.page ? run.page->LastChange() : 0;
        for (float edge : {run.clip.low.x, run.clip.low.y, run.clip.high.x, run.clip.high.y}) state = state * spread + std::hash<float>{}(edge);
        const size_t corners = run.quads ? 4 : 3;
        auto* solid = run.texture ? static_cast<const SolidParts*>(SDL_GetTextureUserData(run.texture)) : nullptr;
        const bool canCover = run.quads && (solid || !run.page);
        for (size_t at = 0; at < run.count; at += corners) {
            Rect seen = BoundsOf(&run.vertices[at], corners).Intersection(run.clip);
            if (seen.Empty()) continue;
            std::string_view bytes(reinterpret_cast<const char*>(&run.vertices[at]), corners * sizeof(Vertex));
            const size_t look = state ^ std::hash<std::string_view>{}(bytes);
            Cells cells = CellsOf(seen);
            for (int y = cells.top; y <= cells.bottom; ++y)
                for (int x = cells.left; x <= cells.right; ++x) {
                    const size_t index = static_cast<size_t>(y) * columns + x;
                    Rect box = CellAt(x, y);
                    if (canCover && seen.Intersection(box) == box && Covers(&run.vertices[at], solid, box)) {
                        looks[index] = look;
                        fronts[index] = {i, at};
                    } else {
                        looks[index] = (looks[index] ^ look) * spread;
                    }
                }
        }
    }
}

// Joins parts where that adds no more than `waste` pixels.
static std::vector<Rect> Joined(const std::vector<Rect>& parts, float waste) {
    auto area = [](const Rect& part) { return part.Size().x * part.Size().y; };
    std::vector<Rect> joined;
    for (Rect part : parts) {
        for (size_t i = 0; i < joined.size();) {
            Rect both = joined[i];
            both.Include(part.low);
            both.Include(part.high);
            if (area(both) > area(joined[i]) + area(part) + waste) {
                ++i;
                continue;
            }
            part = both;
            joined.erase(joined.begin() + static_cast<ptrdiff_t>(i));
            i = 0;
        }
        joined.push_back(part);
    }
    return joined;
}

std::vector<Rect> Batches::ChangesSince(const Batches& before) {
    // SDL's own renderer enlarges a picture a little differently when it is cut.
    if (wholePixels) return {whole};
    Look();
    if (before.looks.size() != looks.size() || before.whole != whole) return {whole};
    std::vector<Rect> parts;
    for (int y = 0; y < rows; ++y)
        for (int x = 0; x < columns; ++x) {
            size_t at = static_cast<size_t>(y) * columns + x;
            if (looks[at] != before.looks[at]) parts.push_back(CellAt(x, y));
        }
    constexpr size_t most = 6;   // each is a round of draw calls
    for (float waste = 4 * cell * cell; parts.size() > most; waste *= 2) parts = Joined(parts, waste);
    return parts;
}

Batches::Place Batches::SeenFrom(const Rect& part) const {
    if (looks.empty()) return {};
    Cells cells = CellsOf({part.low, part.high - Vec2{1, 1}});
    Place first = end;
    for (int y = cells.top; y <= cells.bottom; ++y)
        for (int x = cells.left; x <= cells.right; ++x) first = std::min(first, fronts[static_cast<size_t>(y) * columns + x]);
    return first;
}

void Batches::Submit(SDL_Renderer* renderer, Place from, Place to, const Rect& part) const {
    static std::vector<int> order;
    for (int i = from.run; i < used && i <= to.run; ++i) {
        const Run& run = runs[i];
        SDL_Texture* texture = run.texture;
        size_t first = i == from.run ? from.vertex : 0;
        size_t last = i == to.run ? to.vertex : run.count;
        if (first >= last || (run.page && !texture)) continue;
        Rect seen = run.clip.Intersection(part);
        SDL_Rect area{static_cast<int>(std::lround(seen.low.x)), static_cast<int>(std::lround(seen.low.y)), 0, 0};
        area.w = static_cast<int>(std::lround(seen.high.x)) - area.x;
        area.h = static_cast<int>(std::lround(seen.high.y)) - area.y;
        if (area.w <= 0 || area.h <= 0) continue;
        SDL_RenderSetClipRect(renderer, &area);
        SDL_SetRenderDrawBlendMode(renderer, SDL_BLENDMODE_BLEND);
        const Vertex* vertices = &run.vertices[first];
        const int count = static_cast<int>(last - first), corners = run.quads ? 4 : 3;
        auto paint = [&] {
            if (!order.empty())
                SDL_RenderGeometryRaw(renderer, texture, &vertices->x, sizeof(Vertex), reinterpret_cast<const SDL_Color*>(&vertices->r),
                                      sizeof(Vertex), &vertices->u, sizeof(Vertex), count, order.data(), static_cast<int>(order.size()), sizeof(int));
            order.clear();
        };
        for (int at = 0; at < count; at += corners) {
            if (!BoundsOf(vertices + at, corners).Overlaps(seen)) continue;
            if (wholePixels && run.quads && PaintBox(renderer, texture, vertices + at)) continue;
            for (int corner : {0, 1, 2}) order.push_back(at + corner);
            // SDL's own renderer takes a picture that is turned by a quarter for an upright one, unless its halves come one by one.
            if (wholePixels && run.quads && vertices[at].y != vertices[at + 1].y) paint();
            if (run.quads)
                for (int corner : {0, 2, 3}) order.push_back(at + corner);
            if (wholePixels && run.quads) paint();
        }
        paint();
        if (wholePixels && texture) {
            SDL_SetTextureColorMod(texture, 255, 255, 255);
            SDL_SetTextureAlphaMod(texture, 255);
        }
    }
    SDL_RenderSetClipRect(renderer, nullptr);
}
