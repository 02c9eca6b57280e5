/*
 * Places pages in a row or column by one scroll offset, `at`, with the page in the middle set
 * apart by its scale. Dragging, coasting and the snapping tween all move it through Place. A drag
 * starts at PossibleDrag and is followed by Step until the finger lifts or leaves; Coast then
 * slows it down and MoveToItemID snaps to a page, where Arrive informs its items and the callback.
 * Init supplies the pages, and may be called again with others.
 */
#include "game/ui/widgets/FScrollPage.h"

#include "engine/core/Clock.h"

template <>
struct ColumnWords<FSlideType> {
    static constexpr std::string_view words[] = {"horizontal", "vertical"};
};

COMPONENT(FScrollPage)
COLUMNS(FScrollPage, Content, Margin, ScrollSize, SlideType, SlideCoefficient, PitchScale, IsAutoInit)

static constexpr float fastest = 60;                 // canvas units per frame; a faster finger counts as this
static constexpr float lowered = 40;                 // how many units lower the middle page of a horizontal row is

void FScrollItem::OnScrollInit(FScrollPage& page, int id) {
    scrollPage = &page;
    itemId = id;
}

// ---- Set-up

void FScrollPage::Started() {
    if (IsAutoInit) Init(0);
}

void FScrollPage::Init(int defaultID) {
    if (Content) Init(defaultID, Content->Children());
}

void FScrollPage::Init(int defaultID, const std::vector<Node*>& wanted, std::function<void(int)> act) {
    // Stops the tween, routine or drag that would go on with the old pages.
    OnDisabled();
    action = std::move(act);
    pages.assign(wanted.begin(), wanted.end());
    // Matches no page, so the first arrival counts as a change.
    now = -1;
    for (int id = 0; id < static_cast<int>(pages.size()); ++id) {
        Node& page = *pages[static_cast<size_t>(id)];
        page.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
        page.SetPivot({0.5f, 0.5f});
        page.SetSize(ScrollSize);
        for (FScrollItem* item : page.GetAll<FScrollItem>()) item->OnScrollInit(*this, id);
    }
    Place(0);
    MoveToItemID(defaultID);
}

float FScrollPage::Distance() const {
    Vec2 step = ScrollSize + Margin;
    // At least 1, because Place and Coast divide by it.
    return std::max(SlideType == FSlideType::Horizontal ? step.x : step.y, 1.0f);
}

void FScrollPage::Place(float to) {
    at = to;
    float from = -at;
    for (const Ref<Node>& page : pages) {
        // 1 in the middle, 0 from one step away on. With a PitchScale of 0.5 the middle page gets
        // 0.65 * 1.5 = 0.975, the others 0.65.
        float nearness = 1 - std::min(std::abs(from) / Distance(), 1.0f);
        if (page) {
            page->SetScale(0.65f * (1 + nearness * PitchScale));
            page->SetAnchored(SlideType == FSlideType::Horizontal ? Vec2{from, -lowered * nearness} : Vec2{0, -from});
        }
        // Also for a page that was destroyed, so the rest keep their places.
        from += Distance();
    }
}

// ---- From page to page

void FScrollPage::MoveItem(int value) {
    int id = now + value;
    if (id >= 0 && id < static_cast<int>(pages.size())) MoveToItemID(id);
}

void FScrollPage::MoveToItemID(int id) {
    if (pages.empty()) return;
    // An id out of range leads to the first page, whereas MoveItem ignores such a move.
    if (id < 0 || id >= static_cast<int>(pages.size())) id = 0;
    isScroll = false;                                // called by a button on the pages: its tap must not end as a short drag
    StopAll();
    moving.Kill();
    moving = Tween::Value(at, static_cast<float>(id) * Distance(), 0.15f, [this](float to) { Place(to); })
                 .Ease(Ease::OutBack)
                 .RealTime()
                 .OnComplete([this, id] { Arrive(id); })
                 .On(*this);
}

void FScrollPage::Arrive(int id) {
    // The items hear only of a change; the callback also hears when a drag springs back to the
    // same page.
    bool changed = std::exchange(now, id) != id;
    Ref<Node> page = pages[static_cast<size_t>(id)];
    if (changed && page)
        for (FScrollItem* item : page->GetAll<FScrollItem>()) item->OnScrollPitch();
    // Called through a copy, since the callback may call Init, which replaces `action`.
    if (auto act = action) act(id);
}

// ---- Dragging

bool FScrollPage::Handles(PointerKind kind) const {
    return kind == PointerKind::PossibleDrag || kind == PointerKind::Drag || kind == PointerKind::Exit;
}

void FScrollPage::OnPointer(PointerKind kind, PointerEvent& event) {
    if (kind == PointerKind::Exit && event.finger == finger) Release();
    if (kind != PointerKind::PossibleDrag || pages.empty()) return;
    finger = event.finger;
    StopAll();
    moving.Kill();
    isScroll = true;
    speed = 0;
}

void FScrollPage::OnDisabled() {
    StopAll();
    moving.Kill();
    isScroll = false;
}

void FScrollPage::Step() {
    if (!isScroll) return;
    const std::vector<Input::Touch>& touches = Input::Instance().Touches();
    auto touch = std::ranges::find(touches, finger, &Input::Touch::finger);
    // A finger no longer listed counts as lifted.
    if (touch == touches.end() || touch->phase == Input::Phase::Ended) return Release();
    Vec2 movement = touch->movement * (Screen::CanvasHeight / Screen::Instance().Size().y);
    // Pages stand at their place minus `at`, so a finger moving left must raise it.
    speed = SlideType == FSlideType::Horizontal ? -movement.x : -movement.y;
    Follow(speed);
}

void FScrollPage::Follow(float movement) {
    float last = static_cast<float>(pages.size() - 1) * Distance();
    // Refuses to go on beyond an end, but one step may still pass it; the snap brings that back.
    if ((movement < 0 && at <= 0) || (movement > 0 && at >= last)) return;
    movement = std::clamp(movement, -fastest, fastest);
    // With a SlideCoefficient of 0.6 the factor is (1.1 - 0.6) * 2 = 1, so the pages keep up with
    // the finger, plus a small share by frame time.
    Place(at + movement * (1.1f - SlideCoefficient) * 2 + movement * Clock::Instance().RealDelta());
}

void FScrollPage::Release() {
    // Step and the Exit event may both report the end of a drag; only the first starts the
    // coasting.
    if (std::exchange(isScroll, false)) Run(Coast());
}

Routine FScrollPage::Coast() {
    for (float time = 0; std::abs(speed) >= 0.5f && time < 0.1f; time += Clock::Instance().RealDelta()) {
        Follow(speed);
        speed *= 0.9f - SlideCoefficient * 0.15f;
        co_await NextFrame();
    }
    // Rounds to the nearest page, halves down: 1.5 steps give page 1, 1.6 give page 2. The clamp
    // covers an `at` beyond either end.
    float nearest = std::ceil(at / Distance() - 0.5f);
    MoveToItemID(static_cast<int>(std::clamp(nearest, 0.0f, static_cast<float>(pages.size() - 1))));
}
