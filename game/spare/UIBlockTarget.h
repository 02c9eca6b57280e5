// Closes a tip or bubble as soon as the player presses elsewhere; that press does what it would do without the tip.
//
//     tip->SetActive(true);
//     UIBlockTarget::Create(*tip, [](Node& tip) { tip.SetActive(false); });
#pragma once

#include "engine/draw/Graphic.h"
#include "engine/ui/Pointer.h"

class UIBlockTarget : public Graphic, public TapFilter {
public:
    using Test = std::function<bool(Node& pressed)>;

    // The block is destroyed by the press that dismisses the target, which `onDestroy` then hides, or together with the target. Presses
    // on the target do nothing, unless `onRayCast` returns false to let one through, or `onBlockClick` returns true to dismiss the target.
    static UIBlockTarget& Create(Node& target, std::function<void(Node&)> onDestroy, Test onBlockClick = {}, Test onRayCast = {});

    bool Takes(Vec2 pixel) override;
    void Build(Batches&, const Matrix&, Color) override {}

private:
    void Step() override;
    void Decide(Ref<Node> pressed, bool onTarget);

    Ref<Node> target;
    std::function<void(Node&)> onDestroy;
    Test onBlockClick, onRayCast;
    bool raycasting = false;                         // looking for what lies under the block
    bool deciding = false;
};
