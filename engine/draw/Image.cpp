#include "engine/draw/Image.h"

#include "engine/draw/Batches.h"

#include <numbers>

template <>
struct ColumnWords<ImageKind> {
    static constexpr std::string_view words[] = {"plain", "sliced", "tiled"};
};
template <>
struct ColumnWords<ImageFill> {
    static constexpr std::string_view words[] = {"none", "left", "right", "bottom", "top", "radial"};
};

COMPONENT(Image)
COMPONENT(Texture)
COLUMNS(Image, sprite, color, taps, kind, fill, amount, round, keepAspect, late)
COLUMNS(Texture, color, taps)

void Image::Created() {
    if (!late && !resolved && !sprite.empty()) SetSprite(sprite);
}

void Image::OnEnabled() {
    if (std::exchange(late, false) && !resolved && !sprite.empty()) SetSprite(sprite);
}

void Image::Copied(const Component& source) {
    auto& other = static_cast<const Image&>(source);
    own = other.own;
    shown = other.shown;
    resolved = other.resolved;
    native = other.native;
}

void Image::SetSprite(std::string path) {
    sprite = std::move(path);
    SetOwn(nullptr);
    resolved = false;
    if (sprite.empty()) return;
    Atlases::Instance().Find(sprite, [self = Ref<Image>(this), name = sprite](SpriteRef found) {
        if (self && !self->resolved && self->sprite == name) self->SetSprite(std::move(found));
    });
}

void Image::SetSprite(SpriteRef value) {
    SetOwn(std::move(value));
    resolved = true;
    if (native) UseNativeSize();
}

void Image::SetOwn(SpriteRef value) {
    if (shown == own) shown = value;   // else an override stays
    own = std::move(value);
}

void Image::SetOverride(SpriteRef value) { shown = value ? std::move(value) : own; }

void Image::UseNativeSize() {
    native = !shown;
    if (shown) Owner().SetSize(shown->size);
}

Rect Image::Fitted() const {
    Rect box = Owner().Rect();
    if (!keepAspect || !shown || shown->size.x <= 0 || shown->size.y <= 0) return box;
    Vec2 room = box.Size();
    Vec2 half = shown->size * (std::min(room.x / shown->size.x, room.y / shown->size.y) / 2);
    return {box.Center() - half, box.Center() + half};
}

// The part that is left of a box or of a picture's area when only `amount` of it is shown.
static Rect Cut(Rect box, ImageFill from, float amount, bool yDown) {
    Vec2 gone = box.Size() * (1 - amount);
    if (yDown && (from == ImageFill::Bottom || from == ImageFill::Top)) from = from == ImageFill::Bottom ? ImageFill::Top : ImageFill::Bottom;
    switch (from) {
    case ImageFill::Left: box.high.x -= gone.x; break;
    case ImageFill::Right: box.low.x += gone.x; break;
    case ImageFill::Bottom: box.high.y -= gone.y; break;
    case ImageFill::Top: box.low.y += gone.y; break;
    default: break;
    }
    return box;
}

void Image::Build(Batches& batches, const Matrix& toPixels, Color color) {
    if (!shown && !sprite.empty()) return;   // its atlas isn't loaded yet, or lacks it
    Rect box = Fitted();
    if (round > 0) return BuildFan(batches, toPixels, box, Rounded(box), color);
    if (fill == ImageFill::Radial) return BuildFan(batches, toPixels, box, Sector(box), color);
    bool edges = shown && shown->left + shown->right + shown->top + shown->bottom > 0;
    float part = fill == ImageFill::None ? 1 : std::clamp(amount, 0.0f, 1.0f);
    if (kind == ImageKind::Sliced && edges) return BuildSliced(batches, toPixels, Cut(box, fill, part, false), color);
    if (kind == ImageKind::Tiled && shown) return BuildTiled(batches, toPixels, Cut(box, fill, part, false), color);
    if (shown && shown->margin > 0) {
        Vec2 out = Vec2{box.Size().x / shown->size.x, box.Size().y / shown->size.y} * shown->margin;
        box = {box.low - out, box.high + out};
    }
    Page* page = shown ? shown->page.get() : nullptr;
    Rect area = shown ? shown->area : Rect{{0, 0}, {1, 1}};
    if (fill == ImageFill::None) batches.Box(page, toPixels, box, area, color);
    else batches.Box(page, toPixels, Cut(box, fill, part, false), Cut(area, fill, part, true), color);
}

void Image::BuildSliced(Batches& batches, const Matrix& toPixels, Rect box, Color color) const {
    // Edges keep their size until the box is too small for them; then all shrink by the same factor, so that corners stay round.
    Vec2 room = box.Size(), body = shown->size;
    float left = shown->left, right = shown->right, bottom = shown->bottom, top = shown->top;
    if (float ends = left + right; room.x < ends && room.y > bottom + top) {   // the start of a bar is a dot, not a line as high as the bar
        float lost = room.y * (1 - room.x / ends) / 2;
        box = {{box.low.x, box.low.y + lost}, {box.high.x, box.high.y - lost}};
        room = box.Size();
    }
    float scale = std::min({1.0f, room.x / std::max(left + right, 1e-6f), room.y / std::max(bottom + top, 1e-6f)});
    float margin = shown->margin, out = margin * scale;
    float across[] = {box.low.x - out, box.low.x + left * scale, box.high.x - right * scale, box.high.x + out};
    float up[] = {box.low.y - out, box.low.y + bottom * scale, box.high.y - top * scale, box.high.y + out};
    const Rect& area = shown->area;
    Vec2 unit = {area.Size().x / (body.x + 2 * margin), area.Size().y / (body.y + 2 * margin)};
    float u[] = {area.low.x, area.low.x + (margin + left) * unit.x, area.high.x - (margin + right) * unit.x, area.high.x};
    float v[] = {area.high.y, area.high.y - (margin + bottom) * unit.y, area.low.y + (margin + top) * unit.y, area.low.y};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            batches.Box(shown->page.get(), toPixels, {{across[column], up[row]}, {across[column + 1], up[row + 1]}},
                        {{u[column], v[row + 1]}, {u[column + 1], v[row]}}, color);
}

void Image::BuildTiled(Batches& batches, const Matrix& toPixels, Rect box, Color color) const {
    Vec2 tile = shown->size;
    if (tile.x < 1 || tile.y < 1) return;
    for (float y = box.low.y; y < box.high.y; y += tile.y)
        for (float x = box.low.x; x < box.high.x; x += tile.x) {
            Vec2 part{std::min(1.0f, (box.high.x - x) / tile.x), std::min(1.0f, (box.high.y - y) / tile.y)};
            Rect area = Cut(Cut(shown->area, ImageFill::Left, part.x, true), ImageFill::Bottom, part.y, true);
            batches.Box(shown->page.get(), toPixels, {{x, y}, {x + tile.x * part.x, y + tile.y * part.y}}, area, color);
        }
}

// The outline of the shown sector: from the top, clockwise.
std::vector<Vec2> Image::Sector(Rect box) const {
    float part = std::clamp(amount, 0.0f, 1.0f);
    Vec2 half = box.Size() * 0.5f, middle = box.Center();
    std::vector<Vec2> points{middle};
    auto edge = [&](float turns) {   // where the ray leaves the box
        float angle = turns * 2 * std::numbers::pi_v<float>;
        Vec2 ray{std::sin(angle), std::cos(angle)};
        float reach = std::min(half.x / std::max(std::abs(ray.x), 1e-6f), half.y / std::max(std::abs(ray.y), 1e-6f));
        return middle + ray * reach;
    };
    float corner = std::atan2(half.x, half.y) / (2 * std::numbers::pi_v<float>);
    points.push_back(edge(0));
    for (float turns : {corner, 0.5f - corner, 0.5f + corner, 1 - corner})
        if (turns < part) points.push_back(edge(turns));
    points.push_back(edge(part));
    return points;
}

std::vector<Vec2> Image::Rounded(Rect box) const {
    constexpr int steps = 10;   // for each corner
    Vec2 radius{std::min(round, box.Size().x / 2), std::min(round, box.Size().y / 2)};
    std::vector<Vec2> points{box.Center()};
    Vec2 centers[] = {box.high - radius,
                      {box.low.x + radius.x, box.high.y - radius.y},
                      box.low + radius,
                      {box.high.x - radius.x, box.low.y + radius.y}};
    for (int corner = 0; corner < 4; ++corner)
        for (int step = 0; step <= steps; ++step) {
            float angle = (corner + static_cast<float>(step) / steps) * std::numbers::pi_v<float> / 2;
            points.push_back(centers[corner] + Vec2{std::cos(angle), std::sin(angle)} * radius);
        }
    points.push_back(points[1]);
    return points;
}

void Image::BuildFan(Batches& batches, const Matrix& toPixels, Rect box, const std::vector<Vec2>& outline, Color color) const {
    Rect area = shown ? shown->area : Rect{};
    Vec2 room = box.Size();
    if (box.Empty()) return;
    auto vertex = [&](Vec2 point) {
        Vec2 part{(point.x - box.low.x) / room.x, (box.high.y - point.y) / room.y};
        return Batches::Vertex::At(toPixels(point), color, area.low + area.Size() * part);
    };
    std::vector<Batches::Vertex> vertices;
    for (size_t i = 2; i < outline.size(); ++i)
        for (Vec2 point : {outline[0], outline[i - 1], outline[i]}) vertices.push_back(vertex(point));
    batches.Triangles(shown ? shown->page.get() : nullptr, vertices);
}

void Texture::SetPixels(Pixels pixels) { page = pixels.Empty() ? nullptr : std::make_shared<Page>(std::move(pixels)); }

void Texture::Copied(const Component& source) {
    auto& other = static_cast<const Texture&>(source);
    page = other.page;
    part = other.part;
}

void Texture::Build(Batches& batches, const Matrix& toPixels, Color color) {
    if (page) batches.Box(page.get(), toPixels, Owner().Rect(), part, color);
}
