#include "game/ui/widgets/ZQScrollView.h"

#include "engine/core/Clock.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/widgets/ZQEmptyButton.h"

COMPONENT(ZQScrollView)

static constexpr double shortest = 0.05;   // seconds; a shorter touch isn't a tap. Mouse clicks may be shorter
static constexpr float farthest = 120;     // canvas units that a tap may move

ScrollView& ZQScrollView::Scroll() const { return *Owner().Get<ScrollView>(); }

void ZQScrollView::OnPointer(PointerKind kind, PointerEvent& event) {
    double now = Clock::Instance().RealTime();
    if (kind == PointerKind::Down) {
        touched = !Scroll().TooFastToAim();
        pressTime = now;
        OnTapScreen();
    } else if (std::exchange(touched, false)) {
        float unit = Screen::Instance().Size().y / Screen::CanvasHeight;
        bool brushed = event.finger != 0 && now - pressTime < shortest;
        if (!brushed && (event.position - event.pressPosition).Length() < farthest * unit) Forward(event.position);
    }
}

void ZQScrollView::Forward(Vec2 pixel) const {
    std::vector<Screen::Hit> hits = Pointers::Instance().HitsAt(pixel);
    if (hits.empty() || !hits.front().graphic->Owner().IsBelow(Owner())) return;   // a window has opened over it since the press
    std::vector<Ref<ZQEmptyButton>> tapped;
    for (const Screen::Hit& hit : hits)
        if (auto* button = dynamic_cast<ZQEmptyButton*>(hit.graphic)) tapped.emplace_back(button);
    for (const Ref<ZQEmptyButton>& button : tapped)
        if (button) button->OnPointClick();
}
