#include "game/ui/windows/WindowChef.h"

#include "engine/motion/Figure.h"
#include "game/core/EventManager.h"

COMPONENT(WindowChef)

static constexpr Vec2 beside{-64, 0}, behind{60, -140};     // from the panel's lower left corner

static Vec2 Place(const Node& chef, Vec2 away) {
    const Node* panel = chef.Parent()->Find("__Panel");
    return panel ? panel->Local() + panel->Rect().low + away : chef.Local();
}

// A tablet has no room for the chef beside a centred window, so the panel moves aside.
static void MakeRoom(const Node& chef) {
    constexpr float wanted = 226, edge = 40;
    Node* panel = chef.Parent()->Find("__Panel");
    if (!panel) return;
    Rect screen = chef.Parent()->Rect(), place = panel->Rect();
    float left = panel->Local().x + place.low.x - screen.low.x, right = screen.high.x - panel->Local().x - place.high.x;
    if (float aside = std::min(wanted - left, right - edge); aside > 0) panel->SetAnchored(panel->Anchored() + Vec2{aside, 0});
}

void WindowChef::OnEnabled() {
    MakeRoom(Owner());
    if (Figure* figure = Owner().Get<Figure>()) EventManager::Instance().Raise(WindowChefEvent{*figure});
    StepOut();
}

void WindowChef::StepOut() {
    step.Kill();                                     // only this: the chef may be fading in or out with the window
    Owner().SetLocal(Place(Owner(), behind));
    step = Tween::Move(Owner(), Place(Owner(), beside), 0.3f).Ease(Ease::OutBack).Delay(0.1f).RealTime();
}

void WindowChef::StepBack() { step = Tween::Move(Owner(), Place(Owner(), behind), 0.14f).RealTime(); }
