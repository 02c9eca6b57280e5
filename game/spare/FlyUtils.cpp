/*
 * Starts flights and particles whose ends are timed with tweens. A tween that moves or destroys a
 * node runs on that node, while one that calls `done` runs on EffectManager, so the callback
 * doesn't depend on the node that flies.
 */
#include "game/spare/FlyUtils.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Template.h"
#include "game/config/ItemTables.h"
#include "game/economy/Arriving.h"
#include "game/economy/EffectManager.h"
#include "game/economy/TopUIController.h"
#include "game/ui/windows/UIRoot.h"

namespace CommonUtils {

void AutoFlyDiamonds(const Node& from, int count, const Node* to, std::function<void()> done, float seconds) {
    EffectManager& effects = EffectManager::Instance();
    // The closure owns the Arriving object, which therefore lasts as long as the closure does.
    auto landed = [kept = Arriving(DiamondReward, count), done = std::move(done)] {
        if (done) done();
    };
    TopUIController* bar = TopUIController::InsUi();
    // `to` takes precedence over the bar. Without either there is nowhere to fly, and `landed` is
    // scheduled with no delay.
    if (to || bar) effects.FlyDiamonds(from.World(), to ? to->World() : bar->IconPosition(RewardType::Diamond), seconds, count, landed);
    else Tween::After(0, landed).On(effects);
}

void FlyObject(Node& node, Vec2 from, Vec2 to, float seconds, std::function<void()> done, float lingers, Vec2 bend, float aside) {
    Vec2 way = to - from;
    float length = way.Length();
    // The way turned by 90 degrees, at length 1: (3, 4) gives (-0.8, 0.6). A way of length 0 has
    // no direction and would divide by zero.
    Vec2 left = length > 0 ? Vec2{-way.y, way.x} / length : Vec2{};
    // From (0, 0) to (10, 0) with a bend of 0.5 and 2 units aside, the control point is (5, 2).
    Vec2 over = from + way * bend + left * aside;
    node.SetWorld(from);
    Tween::Value(0.0f, 1.0f, seconds, [&node, from, over, to](float part) { node.SetWorld(EffectManager::Bezier(part, from, over, to)); })
        .Ease(Ease::Linear)
        .On(node);
    Tween::After(seconds + lingers, [&node] { node.Destroy(); }).On(node);
    if (done) Tween::After(seconds, std::move(done)).On(EffectManager::Instance());
}

void PlayParticle(const std::string& path, Vec2 at, float seconds) {
    Node* node = Templates::Instance().Make(path, &UIRoot::Instance().UIEffect());
    if (!node) return;
    node->SetWorld(at);
    Tween::After(seconds, [node] { node->Destroy(); }).On(*node);
}

}  // namespace CommonUtils
