#include "game/guide/tutorial/GuideNpcSay.h"

#include "engine/core/Clock.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "engine/ui/Template.h"
#include "game/ui/UiUtils.h"

COMPONENT(GuideNpcSay)

GuideNpcSay* GuideNpcSay::Create(Node& parent) {
    Node* made = Templates::Instance().Make("UI/Guide/GuideNpc", &parent);
    if (!made) return nullptr;
    made->SetActive(false);
    return made->Get<GuideNpcSay>();
}

void GuideNpcSay::Created() {
    if (!view.FindChildren(Owner())) return;
    for (GuideSayView* layout : {&view.LeftView, &view.RightView})
        layout->ButtonButton->OnClick([this] {
            if (std::function<void()> action = clicked) action();
        });
}

bool GuideNpcSay::NpcSay(const GuideWords& words, std::function<void()> action) {
    bool known = words.type >= 1 && words.type <= 9, left = words.type % 2 == 1;
    GuideSayView& layout = left ? view.LeftView : view.RightView;
    // A lesson's next step may repeat her words: then she stays instead of coming in anew.
    const bool stays = hidden == Clock::Instance().Frame() && layout.transform->Active() && layout.TextText->Term() == words.key;
    view.LeftView.transform->SetActive(known && left);
    view.RightView.transform->SetActive(known && !left);
    layout.TextText->SetTerm(words.key);
    layout.ContinueTransform->SetActive(words.tapHint);
    layout.ButtonTransform->SetActive(words.button);
    layout.AwardTransform->SetActive(words.award);
    clicked = std::move(action);
    place = words.point;
    Owner().SetScale(CommonUtils::IsLE_16_10() ? 0.9f : 1);
    Owner().SetLocal(place);
    Owner().SetActive(true);
    if (known && !stays) CommonUtils::TweenOpen(*layout.transform);
    return known && words.button;
}

void GuideNpcSay::KeepClearOf(Vec2 center, Vec2 halfSize) {
    constexpr float gap = 10;
    Vec2 own = Owner().Size() * Owner().Scale() * 0.5f, reach = own + halfSize + Vec2{gap, gap};
    float aside = std::max(Owner().Parent()->Rect().high.x - own.x, 0.0f);   // keeps her inside a narrow screen
    Vec2 spot{std::clamp(place.x, -aside, aside), place.y}, away = spot - center;
    bool covers = std::abs(away.x) < reach.x && std::abs(away.y) < reach.y;
    // Moves up or down, to the side with more room, unless the thing fills the screen.
    float highest = Owner().Parent()->Rect().high.y - own.y;
    float beside = center.y + (center.y < 0 ? reach.y : -reach.y);
    Owner().SetLocal({spot.x, covers && std::abs(beside) <= highest ? beside : spot.y});
}

void GuideNpcSay::Hide() {
    clicked = {};
    if (Owner().Active()) hidden = Clock::Instance().Frame();
    Owner().SetActive(false);
}
