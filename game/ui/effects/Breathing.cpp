#include "game/ui/effects/Breathing.h"

COMPONENT(Breathing)

void Breathing::Set(Node& node, bool on) {
    Breathing* breathing = node.Get<Breathing>();
    if (breathing) breathing->SetEnabled(on);
    else if (on) node.Add<Breathing>();
}

void Breathing::OnEnabled() {
    rest = Owner().Scale();
    tween = Tween::Scale(Owner(), rest * 1.05f, 0.6f).Ease(Ease::InOutSine).BackAndForth();
}

void Breathing::OnDisabled() {
    tween.Kill();
    Owner().SetScale(rest);
}
