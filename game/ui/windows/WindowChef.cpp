#include "game/ui/windows/WindowChef.h"

#include "engine/motion/Figure.h"
#include "game/core/EventManager.h"

COMPONENT(WindowChef)

static constexpr Vec2 beside{-64, 0}, behind{130, 20};      // from the panel's lower left corner
static constexpr float hidden = 0.55f;                      // the size at which the panel hides the chef

static Vec2 Place(const Node& chef, Vec2 away) {
    const Node* panel = chef.Parent()->Find("__Panel");
    return panel ? panel->Local() + panel->Rect().low + away : chef.Local();
}

// A tablet has no room for the chef beside a centred window, so the panel moves aside.
void WindowChef::MakeRoom() {
    constexpr float wanted = 226, edge = 40;
    Node* panel = Owner().Parent()->Find("__Panel");
    if (!panel) return;
    Rect screen = Owner().Parent()->Rect(), place = panel->Rect();
    float before = std::exchange(aside, 0.0f), at = panel->Local().x - before;
    float left = at + place.low.x - screen.low.x, right = screen.high.x - at - place.high.x;
    aside = std::max(std::min(wanted - left, right - edge), 0.0f);
    if (aside != before) panel->SetAnchored(panel->Anchored() + Vec2{aside - before, 0});
}

// The game's window may be resized.
void WindowChef::Step() {
    if (std::exchange(room, Owner().Parent()->Size().x) == Owner().Parent()->Size().x) return;
    MakeRoom();
    step.Complete();
    Owner().SetLocal(Place(Owner(), beside));
}

void WindowChef::Created() { size = Owner().Scale(); }

void WindowChef::OnEnabled() {
    room = Owner().Parent()->Size().x;
    MakeRoom();
    if (Figure* figure = Owner().Get<Figure>()) EventManager::Instance().Raise(WindowChefEvent{*figure});
    StepOut();
}

// Unseen until the panel has opened in front of the chef.
void WindowChef::StepOut() {
    step.Kill();                                     // only this: the chef may be fading in or out with the window
    Owner().SetShown(false);
    Owner().SetLocal(Place(Owner(), behind));
    Owner().SetScale(size * hidden);
    step = Sequence()
               .Wait(0.2f)
               .Call([this] { Owner().SetShown(true); })
               .Append(Tween::Move(Owner(), Place(Owner(), beside), 0.3f).Ease(Ease::OutBack))
               .Join(Tween::Scale(Owner(), size, 0.3f).Ease(Ease::OutBack))
               .On(*this)
               .RealTime();
}

void WindowChef::StepBack() {
    step.Kill();
    step = Sequence()
               .Append(Tween::Move(Owner(), Place(Owner(), behind), 0.14f))
               .Join(Tween::Scale(Owner(), size * hidden, 0.14f))
               .On(*this)
               .RealTime();
}
