#include "game/restaurant/RestaurantView.h"

#include "engine/core/Node.h"
#include "engine/ui/ScrollView.h"
#include "game/core/Ratio.h"
#include "game/ui/UiUtils.h"
#include "game/ui/windows/WaitingManager.h"

static constexpr float visibleHallWidth = 1100;   // how much of the dining hall the player sees between levels

void RestaurantView::Created() {
    Node* scroll = Owner().Find("Scroll View");
    scrollRect = scroll ? scroll->Get<ScrollView>() : nullptr;
    if (!scrollRect) throw std::runtime_error("the restaurant has no scroll view");
}

void RestaurantView::SetChild(Node& restaurant, bool inHall) {
    child = restaurant;
    scrollRect->Content()->AddChild(restaurant);
    restaurant.SetShown(true);
    FitKitchen();
    scrollRect->SetHorizontal(inHall ? 1 - WayToHall() : 1);
}

void RestaurantView::Resized() {
    FitKitchen();
    SetScale(zoom);
}

bool RestaurantView::Narrow() const { return Owner().Size().x < Owner().Size().y * 1.5f; }

float RestaurantView::LevelZoom() const { return Narrow() ? 1 : 1.08f; }

// The kitchen is as wide as the screen, with everything that can be tapped in its middle. If that doesn't fit, it is scaled down, and on
// all but Narrow screens anyway, so that orders stay below the HUD's upper row. The dining hall beside it has the same width everywhere.
void RestaurantView::FitKitchen() {
    if (!child) return;
    Node *kitchen = child->Find("GameIn"), *hall = child->Find("GameOut");
    float width = Owner().Size().x;
    if (kitchen && hall) child->SetWidth(hall->Size().x + width);
    scrollRect->Content()->SetSize(child->Size());
    if (!kitchen) return;
    constexpr float inReach = 1290, tallest = 1.03f;
    float scale = std::min({width / inReach, tallest, LevelZoom()}) / LevelZoom();
    kitchen->SetWidth(width / scale);
    kitchen->SetScale(scale);
    kitchen->SetAnchored({-width / 2, 0});
    if (Node* high = kitchen->Find("Room/High")) high->SetActive(Narrow());   // only tall screens show that part of the wall
}

float RestaurantView::WayToHall() const { return std::min(Ratio(visibleHallWidth, child->Size().x - Owner().Size().x), 1.0f); }

// Scales about the kitchen's floor, which stays in view.
void RestaurantView::SetScale(float scale) {
    zoom = scale;
    if (!child) return;
    child->SetScale(scale);
    Vec2 floor{(child->Size().x - Owner().Size().x) / 2, child->Size().y / -2};
    child->SetLocal(floor * (1 - scale));
    // What hangs from the ceiling stays at the top of the view.
    if (Node* ceiling = child->Find("Ceiling")) ceiling->SetAnchored({0, child->Size().y * (1 / scale - 1)});
}

Tween RestaurantView::Glide(float to, float seconds) {
    scrollRect->Stop();
    return Tween::Value([this] { return scrollRect->Position().x; }, to, seconds, [this](float place) { scrollRect->SetHorizontal(place); })
        .Ease(Ease::InOutSine)
        .On(*this);
}

float RestaurantView::MoveTo(float place, std::function<void()> done) {
    float way = std::abs(place - scrollRect->Position().x);
    Glide(place, way).OnComplete(std::move(done));
    return way;
}

void RestaurantView::MoveContinue(float delta) {
    float step = delta < 0 ? std::clamp(delta / 100, -0.01f, -0.001f) : std::clamp(delta / 100, 0.001f, 0.01f);
    float place = scrollRect->Position().x + step;
    if (place > 0 && place < 1) scrollRect->SetHorizontal(place);
}

void RestaurantView::ScrollTo(const Node& target, bool glide, std::function<void()> done) {
    ScrollTo(CommonUtils::CalculateHCenterNormalizedPosition(*scrollRect, target).x, glide, std::move(done));
}

void RestaurantView::ScrollTo(float place, bool glide, std::function<void()> done) {
    if (!glide) {
        Run(Jump(place, std::move(done)));
        return;
    }
    WaitingManager::Instance().OpenWindow(1, 1);     // no taps until the view has arrived
    Glide(place, 0.5f).OnComplete([done = std::move(done)] {
        WaitingManager::Instance().CloseWindow();
        if (done) done();
    });
}

Routine RestaurantView::Jump(float place, std::function<void()> done) {
    scrollRect->Stop();
    co_await EndOfFrame();
    scrollRect->SetHorizontal(place);
    co_await NextFrame();
    if (done) done();
}
