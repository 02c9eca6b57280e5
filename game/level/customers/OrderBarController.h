// A row of pieces that shows how much of something is left.
#pragma once

#include "engine/core/Component.h"

class Image;

class OrderBarController : public Component {
public:
    // 0 to 1. `withAnim`: a piece that has just gone flashes.
    void SetProgress(float progress, bool withAnim);

    float ProgressCount = 0;                         // the progress, counted in pieces

protected:
    void Created() override;

private:
    struct Piece {
        Ref<Image> fill;
        Ref<Node> effect;
    };
    std::vector<Piece> pieces;
    int lastCount = 0;                               // pieces shown after the last change
};
