/*
 * Turns a ratio into a row of pieces that empty one after another, recoloured by how many are
 * left. Created collects the pieces from the child nodes, and SetProgress compares each new count
 * with the last one to find the piece that has just gone.
 */
#include "game/level/customers/OrderBarController.h"

#include "engine/draw/Image.h"

COMPONENT(OrderBarController)

void OrderBarController::Created() {
    for (Node* piece : Owner().Children()) {
        Node* fill = piece->Find("FG");
        pieces.push_back({fill ? fill->Get<Image>() : nullptr, piece->Find("Effect")});
    }
    lastCount = static_cast<int>(pieces.size());
}

void OrderBarController::SetProgress(float progress, bool withAnim) {
    int all = static_cast<int>(pieces.size());
    ProgressCount = std::max(progress * static_cast<float>(all), 0.0f);
    // With 5 pieces, a progress of 0.5 gives 2.5: three pieces show, the third half full, in gold.
    int count = std::min(static_cast<int>(std::ceil(ProgressCount)), all);
    const char* colour = ProgressCount > 3 ? "UICommon:bar_green" : ProgressCount > 1 ? "UICommon:bar_gold" : "UICommon:bar_red";
    for (int i = 0; i < all; ++i) {
        Image& fill = *pieces[i].fill;
        fill.Owner().SetActive(i < count);
        if (i >= count) continue;
        fill.SetFill(std::min(ProgressCount - static_cast<float>(i), 1.0f));
        if (fill.SpriteName() != colour) fill.SetSprite(colour);
    }
    // The index is the first piece now hidden. It stays in range because lastCount is at most the
    // number of pieces.
    if (withAnim && count < lastCount && pieces[count].effect) pieces[count].effect->SetActive(true);
    lastCount = count;
}
