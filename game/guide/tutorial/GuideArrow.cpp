#include "game/guide/tutorial/GuideArrow.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Template.h"
#include "game/guide/tutorial/WorldGuideData.h"
#include "game/ui/UiUtils.h"

COMPONENT(GuideArrow)

GuideArrow* GuideArrow::Create(Node& parent) {
    Node* made = Templates::Instance().Make("UI/Guide/GuideArrow", &parent);
    if (!made) return nullptr;
    made->SetActive(false);
    return made->Get<GuideArrow>();
}

void GuideArrow::Created() {
    for (Node* each : Owner().Children()) places.push_back(each->Local());
}

void GuideArrow::PointTo(Vec2 point, float radius, GuideArrowType type) {
    Node* wanted = type == GuideArrowType::None ? nullptr : Owner().Child(static_cast<int>(type) - 1);
    if (!wanted) return Hide();
    Vec2 place = places[static_cast<size_t>(wanted->Index())], away = place * (1 / place.Length());
    bool finger = type == GuideArrowType::Finger;
    // The hand is on the side that has room for it.
    constexpr float hand = 200, below = 75, up = 45;
    Rect screen = Owner().Parent()->Rect();
    bool mirrored = finger && point.x + hand > screen.high.x;
    Owner().SetMirrored(mirrored);
    Owner().SetRotation(finger && point.y - below < screen.low.y ? (mirrored ? -up : up) : 0);
    Owner().SetLocal(finger ? point : point + away * radius);
    if (shownSign == wanted && Owner().Active()) return;
    Hide();
    shownSign = wanted;
    for (Node* each : Owner().Children()) each->SetActive(each == wanted);
    Owner().SetActive(true);
    wanted->SetLocal(place);
    Tween::Move(*wanted, place + away * (finger ? 40.0f : 50.0f), 0.6f).Ease(Ease::Linear).BackAndForth();
}

void GuideArrow::WorldPointTo(Vec2 point, float radius, Vec2 offset, GuideArrowType type) {
    PointTo(CommonUtils::WorldToCanvasPos(*Owner().Parent(), point) + offset, radius, type);
}

void GuideArrow::Hide() {
    if (shownSign) Tweens::Of(*shownSign).Kill();
    shownSign = {};
    Owner().SetActive(false);
}
