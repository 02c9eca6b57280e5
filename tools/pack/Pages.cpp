#include "tools/pack/Pages.h"

namespace {

constexpr int side = 2048;    // what every graphics device can take
constexpr int frame = 2;      // pixels around each picture that repeat its edge, so that neighbours never shine in

struct Spot {
    int page = 0, x = 0, y = 0;
};

// Rows of pictures of about the same height, the highest first.
class Shelves {
public:
    Spot Place(int width, int height) {
        if (x + width > side) {
            x = 0;
            y += row;
            row = 0;
        }
        if (y + height > side) {
            ++page;
            x = y = row = 0;
        }
        Spot spot{page, x, y};
        x += width;
        row = std::max(row, height);
        return spot;
    }

private:
    int page = 0, x = 0, y = 0, row = 0;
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

std::vector<std::pair<std::string, std::string>> PackAlone(const Picture& picture) {
    JsonWriter writer;
    writer.Object().Key("unit").Value(Painter::PixelsPerUnit).Key("sprites").Object();
    WriteSprite(writer, picture, 0, 0, 0);
    return {{"png", picture.pixels.Png()}, {"json", writer.End().End().Take()}};
}

std::vector<std::pair<std::string, std::string>> PackPages(const std::vector<Picture>& pictures) {
    std::vector<size_t> order(pictures.size());
    for (size_t i = 0; i < order.size(); ++i) order[i] = i;
    std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return pictures[i].pixels.height; });

    std::vector<Spot> spots(pictures.size());
    std::vector<std::pair<int, int>> sizes;   // of each page, as much as is used
    Shelves shelves;
    std::map<std::tuple<int, int, std::string_view>, size_t> drawn;   // what looks the same lies on the page once
    for (size_t i : order) {
        const Pixels& pixels = pictures[i].pixels;
        std::string_view bytes(reinterpret_cast<const char*>(pixels.rgba.data()), pixels.rgba.size());
        auto [same, added] = drawn.try_emplace({pixels.width, pixels.height, bytes}, i);
        if (!added) {
            spots[i] = spots[same->second];
            continue;
        }
        Spot spot = shelves.Place(pixels.width + 2 * frame, pixels.height + 2 * frame);
        sizes.resize(static_cast<size_t>(spot.page) + 1);
        auto& [width, height] = sizes.back();
        width = std::max(width, spot.x + pixels.width + 2 * frame);
        height = std::max(height, spot.y + pixels.height + 2 * frame);
        spots[i] = {spot.page, spot.x + frame, spot.y + frame};
    }

    std::vector<Pixels> pages;
    for (auto [width, height] : sizes) pages.emplace_back(width, height);
    JsonWriter writer;
    writer.Object().Key("unit").Value(Painter::PixelsPerUnit).Key("sprites").Object();
    for (size_t i = 0; i < pictures.size(); ++i) {
        const Picture& picture = pictures[i];
        Spot spot = spots[i];
        PutFramed(pages[static_cast<size_t>(spot.page)], picture.pixels, spot.x, spot.y);
        WriteSprite(writer, picture, spot.page, spot.x, spot.y);
    }
    std::vector<std::pair<std::string, std::string>> parts{{"json", writer.End().End().Take()}};
    for (size_t i = 0; i < pages.size(); ++i) parts.emplace_back(std::to_string(i), pages[i].Png());
    return parts;
}
