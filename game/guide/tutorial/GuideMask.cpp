#include "game/guide/tutorial/GuideMask.h"

#include "engine/core/Clock.h"
#include "engine/motion/Glide.h"
#include "engine/ui/Template.h"
#include "game/ui/windows/BGComment.h"
#include "game/ui/windows/UIManager.h"

COMPONENT(GuideMask)

GuideMask* GuideMask::Create(Node& parent) {
    Node* made = Templates::Instance().Make("UI/Guide/GuideMask", &parent);
    if (!made) return nullptr;
    made->SetActive(false);
    return made->Get<GuideMask>();
}

void GuideMask::Created() {
    dark = Tint();
    takesPresses = TakesTaps();
}

void GuideMask::ChangeTarget(Vec2 center, Vec2 halfSize, bool transparent, float seconds) {
    this->transparent = transparent;
    delay = seconds;
    rise = delay > 0 ? 0.5f : 0.12f;
    const bool follows = Clock::Instance().Frame() - seen < 6;   // another step: the room stays as dark as it is
    if (delay > 0 || !follows) SetAlpha(0);
    wanted = halfSize;
    velocity = {};
    if (!Brightens()) SetHole(center, halfSize * 1.5f);
    if (std::exchange(leaving, false)) SetTakesTaps(takesPresses);
    Show();
}

void GuideMask::Follow(Vec2 center, Vec2 halfSize) {
    wanted = halfSize;
    if (!Brightens()) SetHole(center, {std::max(HalfSize().x, wanted.x), std::max(HalfSize().y, wanted.y)});   // never smaller than the target
}

void GuideMask::Leave() {
    if (!HasTarget()) return;
    leaving = true;
    SetTakesTaps(false);
    SetCircleVisible(false);
}

void GuideMask::SetCircleVisible(bool visible) { SetRing(visible ? 9.0f : 0, {1, 0.97f, 0.88f, 1}); }

void GuideMask::Step() {
    float seconds = Clock::Instance().Delta();
    seen = Clock::Instance().Frame();
    UIWindow* now = UIManager::Instance().Front({});
    if (!leaving) front = now;
    if (leaving || Brightens()) {
        constexpr float fall = 0.35f;                // seconds in which it gets light: less than until a guide takes a tap
        SetAlpha(std::max(0.0f, Tint().a - seconds / fall * dark.a));
        if (!leaving) return;
        bool covers = BGComment::IsDark() && front != now;   // a window that has opened, whose shade is as dark
        if (Tint().a <= 0 || covers) Hide();
        return;
    }
    SetHole(Center(), Glide(HalfSize(), wanted, velocity, 0.2f, seconds));
    if (transparent || Tint().a == dark.a) return;
    delay -= seconds;
    if (delay < 0) SetAlpha(std::min(dark.a, Tint().a + seconds / rise * dark.a));
}
