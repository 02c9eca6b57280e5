// Puts the pictures of a figure on one page, so that it is drawn with few calls. Who looks alike shares that page, as long as anybody does.
#pragma once

#include "engine/core/Component.h"
#include "engine/draw/Sprite.h"

class DollSheet : public Component {
public:
    struct Piece {
        std::string slot, image;                     // "Skins/doll/hat_cap"
        auto operator<=>(const Piece&) const = default;
    };
    // What the figure on this node wears from now on. It shows the pictures themselves until their page is there: a figure that is
    // gone again soon needs none.
    void Wear(std::vector<Piece> pieces);

private:
    void OnEnabled() override;

    using Sheet = std::map<std::string, Sprite>;     // by image
    Routine Gather();
    void Show(const std::shared_ptr<const Sheet>& sheet);

    std::vector<Piece> worn;
};
