/*
 * Renders the image alone and then the nodes below it alone, merges the two pictures pixel by
 * pixel and shows the outcome on a child named "Clipped". That child is made by the first Refresh
 * and reused by later ones. The original nodes stay hidden behind it.
 */
#include "game/spare/FurnitureClip.h"

#include "engine/draw/Image.h"
#include "engine/draw/Screen.h"

COMPONENT(FurnitureClip)
COLUMNS(FurnitureClip, ShowGraphic)

// Draws `inside` over `cover`, but only where the cover is opaque. Without `showCover`, the cover gives only the shape.
static void Merge(Pixels& cover, const Pixels& inside, bool showCover) {
    for (size_t i = 0; i < cover.rgba.size(); i += 4) {
        int covers = cover.rgba[i + 3];
        int over = inside.rgba[i + 3];
        int under = showCover ? 255 - over : 0;
        // At least 1, since both weights are 0 where nothing is drawn inside and the cover isn't
        // shown.
        int sum = std::max(over + under, 1);
        for (size_t colour = i; colour < i + 3; ++colour)
            cover.rgba[colour] = static_cast<uint8_t>((inside.rgba[colour] * over + cover.rgba[colour] * under) / sum);
        // With covers 128 and over 100, the alpha is 128 if the cover is shown (under is 155) and
        // 50 if it isn't.
        cover.rgba[i + 3] = static_cast<uint8_t>(covers * (over + under) / 255);
    }
}

void FurnitureClip::Refresh() {
    Image* image = Owner().Get<Image>();
    if (!image) return;
    std::vector<Node*> below;
    for (int i = 0; Node* child = Owner().Child(i); ++i)
        if (!result || child != &result->Owner()) below.push_back(child);
    // Inner clips go first, so that their merged pictures are ready when this one renders its
    // content.
    for (FurnitureClip* inner : Owner().GetAllBelow<FurnitureClip>())
        if (inner != this) inner->Refresh();

    constexpr float detail = 2;                      // pixels per unit, as in packed pictures
    Vec2 size = Owner().Size() * detail;
    auto take = [&](bool own) {
        image->SetTint(image->Tint().WithAlpha(own ? 1 : 0));
        for (Node* child : below) child->SetShown(!own);
        return Screen::Instance().Picture(Owner(), static_cast<int>(size.x), static_cast<int>(size.y));
    };
    if (result) result->Owner().SetShown(false);
    // The order matters: the second take leaves the image's alpha at 0, so afterwards the image is
    // seen only through the merged picture.
    Pixels seen = take(true), inside = take(false);
    Merge(seen, inside, ShowGraphic);
    for (Node* child : below) child->SetShown(false);
    if (!result) {
        Node& node = Owner().Make("Clipped");
        node.SetSize(Owner().Size());
        result = node.Add<Texture>();
    }
    result->Owner().SetShown(true);
    result->SetPixels(std::move(seen));
}
