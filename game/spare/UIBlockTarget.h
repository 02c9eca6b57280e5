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

    // It ends with the press that dismisses the target, which `onDestroy` then hides, or with the target itself. Presses on the
    // target go nowhere; `onRayCast` lets one through by answering false, `onBlockClick` lets it dismiss the target by answering true.
    static UIBlockTarget& Create(Node& target, std::function<void(Node&)> onDestroy, Test onBlockClick = {}, Test onRayCast = {});

    bool Takes(Vec2 pixel) override;
    void Build(Batches&, const Matrix&, Color) override {}

private:
    void Step() override;
    void Decide(Ref<Node> pressed, bool onTarget);

    Ref<Node> target;
    std::function<void(Node&)> m_onDestroy;
    Test m_onBlockClick, m_onRayCast;
    bool m_raycating = false;                        // it is looking for what lies under it
    bool deciding = false;
};
