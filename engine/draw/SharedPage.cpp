#include "engine/draw/SharedPage.h"

#include "engine/data/Assets.h"
#include "engine/data/Worker.h"

namespace {

constexpr int width = 1024, highest = 2048;          // pixels; the page is only as high as it must be
constexpr int frame = 1;                             // repeats a picture's edge, so that its neighbours never show there

struct Painting {
    struct Part {
        SpriteRef sprite;
        AssetRef asset;
        Pixels pixels;
        int x = 0, y = 0;                            // of the upper left corner
    };
    std::vector<Part> parts;
    Pixels page;                                     // empty if a picture can't be read, or if they don't fit

    // Fills the page in rows, the highest pictures first.
    void Paint() {
        for (Part& part : parts) {
            std::optional<Pixels> read = Pixels::Decode(part.asset->Part("png"));
            if (!read) return;
            part.pixels = std::move(*read);
        }
        std::ranges::stable_sort(parts, std::greater(), [](const Part& part) { return part.pixels.height; });
        int x = 0, y = 0, row = 0;
        for (Part& part : parts) {
            int wide = part.pixels.width + 2 * frame, high = part.pixels.height + 2 * frame;
            if (x + wide > width) {
                y += std::exchange(row, 0);
                x = 0;
            }
            row = std::max(row, high);
            if (wide > width || y + row > highest) return;
            part.x = x + frame;
            part.y = y + frame;
            x += wide;
        }
        page = Pixels(width, y + row);
        for (const Part& part : parts)
            for (int v = -frame; v < part.pixels.height + frame; ++v)
                for (int u = -frame; u < part.pixels.width + frame; ++u) {
                    const uint8_t* from = part.pixels.At(std::clamp(u, 0, part.pixels.width - 1), std::clamp(v, 0, part.pixels.height - 1));
                    std::copy_n(from, 4, page.At(part.x + u, part.y + v));
                }
    }

    void Show() {
        if (page.Empty()) return;
        Vec2 size{static_cast<float>(page.width), static_cast<float>(page.height)};
        auto shared = std::make_shared<Page>(std::move(page));
        for (const Part& part : parts) {
            auto place = [&](int x, int y) { return Vec2{static_cast<float>(x) / size.x, static_cast<float>(y) / size.y}; };
            // Sprites are const, since they are shared. This change is safe: the picture only moves to another page.
            Sprite& sprite = const_cast<Sprite&>(*part.sprite);
            sprite.page = shared;
            sprite.area = {place(part.x, part.y), place(part.x + part.pixels.width, part.y + part.pixels.height)};
        }
    }
};

}  // namespace

void ShareOnePage(std::map<std::string, SpriteRef> pictures) {
    if (pictures.empty()) return;
    const std::shared_ptr<Page>& first = pictures.begin()->second->page;
    if (std::ranges::all_of(pictures, [&](auto& each) { return each.second->page == first; })) return;
    auto painting = std::make_shared<Painting>();
    for (auto& [path, sprite] : pictures) {
        AssetRef asset = Assets::Instance().Find(path, AssetKind::Image);
        if (!asset) return;
        painting->parts.push_back({sprite, asset, {}});
    }
    Worker::Instance().Add([painting] { painting->Paint(); }, [painting](bool) { painting->Show(); });
}
