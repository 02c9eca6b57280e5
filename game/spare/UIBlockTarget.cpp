#include "game/spare/UIBlockTarget.h"

#include "engine/draw/Canvas.h"
#include "game/core/DelayUtils.h"
#include "game/ui/windows/UIRoot.h"

UIBlockTarget& UIBlockTarget::Create(Node& target, std::function<void(Node&)> onDestroy, Test onBlockClick, Test onRayCast) {
    UIRoot& root = UIRoot::Instance();
    Node& node = root.mRoot().Make("Block");
    node.SetAnchors({0, 0}, {1, 1});
    Canvas& canvas = node.Add<Canvas>();
    canvas.SetOverride(true);
    int order = root.CanvasOrder();
    if (Canvas* above = Canvas::Of(target)) {
        canvas.SetLayer(above->Layer());
        order = std::max(order, above->Order());
    }
    canvas.SetOrder(order + 10);
    auto& block = node.Add<UIBlockTarget>();
    block.SetTakesTaps(true);
    block.target = target;
    block.onDestroy = std::move(onDestroy);
    block.onBlockClick = std::move(onBlockClick);
    block.onRayCast = std::move(onRayCast);
    return block;
}

void UIBlockTarget::Step() {
    if (!target) Owner().Destroy();
}

// Called several times per frame; for each press only the first call decides.
bool UIBlockTarget::Takes(Vec2 pixel) {
    if (raycasting || !target) return false;
    raycasting = true;
    std::vector<Screen::Hit> hits = Pointers::Instance().HitsAt(pixel);
    raycasting = false;
    Node* first = hits.empty() ? nullptr : &hits.front().graphic->Owner();
    if (!Input::Instance().WentDown()) return !first;

    bool onTarget = first && first->IsBelow(*target);
    if (!std::exchange(deciding, true)) Run(CommonUtils::EndOfFrameWork([this, pressed = Ref<Node>(first), onTarget] { Decide(pressed, onTarget); }));
    return onTarget ? !onRayCast || onRayCast(*first) : !first;
}

void UIBlockTarget::Decide(Ref<Node> pressed, bool onTarget) {
    deciding = false;
    if (!target || (onTarget && !(pressed && onBlockClick && onBlockClick(*pressed)))) return;
    Owner().Destroy();
    if (onDestroy) onDestroy(*target);
}
