#include "game/character/doll/DollSheet.h"

#include "engine/data/Assets.h"
#include "engine/data/Worker.h"
#include "engine/motion/Figure.h"

COMPONENT(DollSheet)

namespace {

constexpr int side = 1024, frame = 1;                // pixels; the frame repeats a picture's edge, so that neighbours never shine in

// Rows of pictures, the highest ones first. Empty when one cannot be read, or they do not fit.
struct Painting {
    std::vector<std::pair<std::string, AssetRef>> images;
    std::map<std::string, Rect> places;              // in pixels
    Pixels page;

    void Paint() {
        std::vector<std::pair<const std::string*, Pixels>> pictures;
        for (auto& [name, asset] : images) {
            std::optional<Pixels> picture = asset ? Pixels::Decode(asset->Part("png")) : std::nullopt;
            if (!picture) return;
            pictures.emplace_back(&name, std::move(*picture));
        }
        std::ranges::stable_sort(pictures, std::greater(), [](auto& each) { return each.second.height; });
        int x = 0, y = 0, row = 0;
        for (auto& [name, picture] : pictures) {
            int wide = picture.width + 2 * frame, high = picture.height + 2 * frame;
            if (x + wide > side) {
                y += std::exchange(row, 0);
                x = 0;
            }
            if (wide > side || y + high > 2 * side) return places.clear();
            places[*name] = {{static_cast<float>(x + frame), static_cast<float>(y + frame)}, {static_cast<float>(x + frame + picture.width), static_cast<float>(y + frame + picture.height)}};
            x += wide;
            row = std::max(row, high);
        }
        page = Pixels(side, y + row);
        for (auto& [name, picture] : pictures) {
            int left = static_cast<int>(places[*name].low.x), top = static_cast<int>(places[*name].low.y);
            for (int v = -frame; v < picture.height + frame; ++v)
                for (int u = -frame; u < picture.width + frame; ++u)
                    std::copy_n(picture.At(std::clamp(u, 0, picture.width - 1), std::clamp(v, 0, picture.height - 1)), 4, page.At(left + u, top + v));
        }
    }
};

}  // namespace

static PerRun<std::map<std::vector<DollSheet::Piece>, std::weak_ptr<const void>>> known;

void DollSheet::Wear(std::vector<Piece> pieces) {
    StopAll();
    worn = std::move(pieces);
    if (worn.empty()) return;
    if (auto sheet = std::static_pointer_cast<const Sheet>((*known)[worn].lock())) Show(sheet);
    else if (Owner().ActiveInTree()) Run(Gather());
}

// Hidden, it had no time for it.
void DollSheet::OnEnabled() { Wear(std::vector(worn)); }

Routine DollSheet::Gather() {
    co_await Seconds(1);
    auto painting = std::make_shared<Painting>();
    std::set<std::string> images;
    for (const Piece& piece : worn) images.insert(piece.image);
    for (const std::string& image : images) painting->images.emplace_back(image, Assets::Instance().Find(image, AssetKind::Image));
    auto done = std::make_shared<bool>(false);
    Worker::Instance().Add([painting] { painting->Paint(); }, [done](bool) { *done = true; });
    auto ready = [done] { return *done; };
    co_await Until(ready);
    if (painting->places.empty()) co_return;

    auto width = static_cast<float>(painting->page.width), height = static_cast<float>(painting->page.height);
    auto page = std::make_shared<Page>(std::move(painting->page));
    auto sheet = std::make_shared<Sheet>();
    for (auto& [image, place] : painting->places) {
        SpriteRef alone = Sprite::Load(image);
        if (!alone) co_return;
        Sprite& copy = (*sheet)[image] = *alone;
        copy.page = page;
        copy.area = {{place.low.x / width, place.low.y / height}, {place.high.x / width, place.high.y / height}};
    }
    (*known)[worn] = std::shared_ptr<const Sheet>(sheet);
    Show(sheet);
}

void DollSheet::Show(const std::shared_ptr<const Sheet>& sheet) {
    auto* figure = Owner().Get<Figure>();
    for (const Piece& piece : worn)
        if (figure) figure->SetPicture(piece.slot, SpriteRef(sheet, &sheet->at(piece.image)));
}
