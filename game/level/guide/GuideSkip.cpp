/*
 * Builds a hidden button from a template, fades it in on request and mirrors its place when a
 * given rectangle would overlap it.
 */
#include "game/level/guide/GuideSkip.h"

#include "engine/draw/Canvas.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Template.h"

COMPONENT(GuideSkip)

void GuideSkip::Created() { place = Owner().Anchored(); }

GuideSkip* GuideSkip::Create(Node& parent, std::function<void()> skipped) {
    Node* made = Templates::Instance().Make("UI/Guide/GuideSkip", &parent);
    if (!made) return nullptr;
    made->GetBelow<Button>()->OnClick(std::move(skipped));
    made->SetActive(false);
    return made->Get<GuideSkip>();
}

void GuideSkip::Show() {
    if (!Owner().Active()) Owner().GetBelow<Button>()->IgnoreClicks();   // it is still invisible
    Owner().SetActive(true);
    CanvasGroup& group = *Owner().Get<CanvasGroup>();
    // An earlier fade may still be running and would go on changing the alpha.
    Tweens::Of(group).Kill();
    group.Alpha = 0;
    Tween::Fade(group, 1, 0.5f).Delay(0.5f);
}

void GuideSkip::KeepClearOf(const Rect& hole) {
    // Starts from the template's place, so an earlier move isn't mirrored back. With x at 300, an
    // overlap puts it at -300.
    Owner().SetAnchored(place);
    Vec2 at = Owner().Local();
    if (Rect{Owner().Rect().low + at, Owner().Rect().high + at}.Overlaps(hole)) Owner().SetLocal({-at.x, at.y});
}

void GuideSkip::Hide() { Owner().SetActive(false); }
