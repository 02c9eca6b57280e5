#include "tools/pack/Pages.h"

#include <numeric>

namespace {

constexpr int side = 2048;    // every graphics device can take this
constexpr int frame = 2;      // pixels around each picture that repeat its edge, so that its neighbours never show

struct Spot {
    int page = 0, x = 0, y = 0;
};

// Places each picture as far up as the outline of the earlier ones allows.
class Shelves {
public:
    Spot Place(int width, int height, bool alone) {
        if (alone) {
            outlines.push_back({});   // no room for others
            return {static_cast<int>(outlines.size()) - 1};
        }
        for (size_t page = 0;; ++page) {
            if (page == outlines.size()) outlines.push_back({{0, 0, side}});
            if (auto spot = PlaceOn(outlines[page], width, height)) return {static_cast<int>(page), spot->first, spot->second};
        }
    }

private:
    struct Step {
        int x, y, width;
    };
    using Outline = std::vector<Step>;   // from left to right

    static std::optional<std::pair<int, int>> PlaceOn(Outline& outline, int width, int height) {
        std::optional<std::pair<int, int>> best;
        for (const Step& step : outline) {
            int right = step.x + width, y = 0;
            if (right > side) break;
            for (const Step& below : outline)
                if (below.x < right && below.x + below.width > step.x) y = std::max(y, below.y);
            if (y + height <= side && (!best || y < best->second)) best = {step.x, y};
        }
        if (!best) return best;
        Outline after;
        auto [x, y] = *best;
        for (const Step& step : outline) {
            int end = step.x + step.width;
            if (step.x < x) after.push_back({step.x, step.y, std::min(end, x) - step.x});
            if (step.x <= x && end > x) after.push_back({x, y + height, width});
            if (end > x + width) after.push_back({std::max(step.x, x + width), step.y, end - std::max(step.x, x + width)});
        }
        outline = std::move(after);
        return best;
    }

    std::vector<Outline> outlines;       // of each page
};

void PutFramed(Pixels& page, const Pixels& picture, int left, int top) {
    for (int y = -frame; y < picture.height + frame; ++y) {
        int row = std::clamp(y, 0, picture.height - 1);
        uint8_t* to = page.At(left - frame, top + y);
        for (int i = 0; i < frame; ++i) to = std::copy_n(picture.At(0, row), 4, to);
        to = std::copy_n(picture.At(0, row), picture.width * 4, to);
        for (int i = 0; i < frame; ++i) to = std::copy_n(picture.At(picture.width - 1, row), 4, to);
    }
}

}  // namespace

static void WriteSprite(JsonWriter& writer, const Picture& picture, int page, int x, int y) {
    writer.Key(picture.name).List().Value(page).Value(x).Value(y);
    writer.Value(picture.pixels.width).Value(picture.pixels.height).Value(picture.pivot.x).Value(picture.pivot.y);
    for (float edge : picture.edges) writer.Value(edge);
    writer.Value(static_cast<float>(picture.margin) / Painter::PixelsPerUnit).End();
}

std::vector<std::pair<std::string, std::string>> PackPicture(const Picture& picture) {
    JsonWriter writer;
    writer.Object().Key("unit").Value(Painter::PixelsPerUnit).Key("sprites").Object();
    WriteSprite(writer, picture, 0, 0, 0);
    return {{"png", picture.pixels.Png()}, {"json", writer.End().End().Take()}};
}

namespace {

struct Layout {
    std::vector<Spot> spots;                  // for each picture
    std::vector<std::pair<int, int>> sizes;   // for each page, only the used part
    size_t Area() const {
        return std::accumulate(sizes.begin(), sizes.end(), size_t{}, [](size_t sum, auto size) {
            return sum + static_cast<size_t>(size.first) * static_cast<size_t>(size.second);
        });
    }
};

// Places the pictures with the largest `rank` first.
Layout LayOut(const std::vector<Picture>& pictures, int (*rank)(const Pixels&)) {
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), size_t{});
    std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return rank(pictures[i].pixels); });

    Layout layout{std::vector<Spot>(pictures.size()), {}};
    Shelves shelves;
    std::map<std::tuple<int, int, std::string_view>, size_t> drawn;   // identical pictures share a place
    for (size_t i : order) {
        const Pixels& pixels = pictures[i].pixels;
        std::string_view bytes(reinterpret_cast<const char*>(pixels.rgba.data()), pixels.rgba.size());
        auto [same, added] = drawn.try_emplace({pixels.width, pixels.height, bytes}, i);
        if (!added) {
            layout.spots[i] = layout.spots[same->second];
            continue;
        }
        int wide = pixels.width + 2 * frame, high = pixels.height + 2 * frame;
        Spot spot = shelves.Place(wide, high, pictures[i].alone);
        layout.sizes.resize(std::max(layout.sizes.size(), static_cast<size_t>(spot.page) + 1));
        auto& [width, height] = layout.sizes[static_cast<size_t>(spot.page)];
        width = std::max(width, spot.x + wide);
        height = std::max(height, spot.y + high);
        layout.spots[i] = {spot.page, spot.x + frame, spot.y + frame};
    }
    return layout;
}

}  // namespace

std::vector<std::pair<std::string, std::string>> PackPages(const std::vector<Picture>& pictures) {
    Layout layout = LayOut(pictures, [](const Pixels& each) { return each.height; });
    for (auto rank : {+[](const Pixels& each) { return std::max(each.width, each.height); },
                      +[](const Pixels& each) { return each.width * each.height; }})
        if (Layout other = LayOut(pictures, rank); other.Area() < layout.Area()) layout = std::move(other);

    std::vector<Pixels> pages;
    for (auto [width, height] : layout.sizes) pages.emplace_back(width, height);
    JsonWriter writer;
    writer.Object().Key("unit").Value(Painter::PixelsPerUnit).Key("sprites").Object();
    for (size_t i = 0; i < pictures.size(); ++i) {
        const Picture& picture = pictures[i];
        Spot spot = layout.spots[i];
        PutFramed(pages[static_cast<size_t>(spot.page)], picture.pixels, spot.x, spot.y);
        WriteSprite(writer, picture, spot.page, spot.x, spot.y);
    }
    std::vector<std::pair<std::string, std::string>> parts{{"json", writer.End().End().Take()}};
    for (size_t i = 0; i < pages.size(); ++i) parts.emplace_back(std::to_string(i), pages[i].Png());
    return parts;
}
