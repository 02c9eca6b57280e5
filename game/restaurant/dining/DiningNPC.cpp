/*
 * Shows one guest: plays the figure's animations, sets its size and its opacity at the door, and
 * opens a speech bubble when tapped. Motion decides where the guest goes and calls back here for
 * the display, while Start and ComeIn hand it a path and let its callbacks lead from one stage to
 * the next. Init must run first, since it finds the figure and the bubble. The pending end of an
 * animation is kept in `currAction`, while timed ends wait in the hall's timers.
 */
#include "game/restaurant/dining/DiningNPC.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Figure.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Label.h"
#include "game/config/GameConfigManager.h"
#include "game/config/Text.h"
#include "game/core/OwnedBy.h"
#include "game/core/RandomUtils.h"
#include "game/restaurant/dining/Dining.h"
#include "game/ui/UiUtils.h"

void DiningNPC::Init(int number, const std::string& name, const NPCAttrConfig& looks, float walkingSpeed) {
    id = number;
    npcName = name;
    talks = looks.talks;
    speed = walkingSpeed;
    if (looks.NPCZoom > 0) zoom = looks.NPCZoom;
    SetSize(1);
    graphic = Owner().GetBelow<Figure>();
    if (graphic)
        Keep(graphic->PlayCompleted.Add([this](const FigureEntry& entry) {
            if (entry.id != trackEntry) return;
            // Emptied before the call, because the action may play another animation and set a new
            // one.
            if (auto action = std::exchange(currAction, {})) action();
        }));
    characterTipBox = Owner().FindBelow("CharacterTipBox");
    if (!characterTipBox) return;
    characterTipBox->SetActive(false);
    talkHeight = characterTipBox->Anchored().y;
    talkText = characterTipBox->GetBelow<Label>();
    // Without text, label or figure no tap is taken, so `talking` stays false and the bubble's
    // methods can use the box unchecked.
    if (!talkText || talks.empty() || !graphic) return;
    graphic->SetTakesTaps(true);
    graphic->Owner().GetOrAdd<Button>().OnClick([this] { OnClick(); });
}

void DiningNPC::Start(DiningPath::NPCPath path, bool immediate) {
    Motion.SetPath(std::move(path));
    Motion.MoveTo(immediate, [this] { Motion.Start(); });
}

void DiningNPC::ComeIn(DiningPath::NPCPath path, const Node& gate, Graphic* counter) {
    SetClip(counter);
    arriving = true;
    Motion.SetPath(std::move(path));
    Motion.GoThrough(gate, [this] {
        // The gate is reached, so the counter no longer hides the guest and RemoveArrivingGuests
        // passes them over.
        SetClip(nullptr);
        arriving = false;
        Motion.MoveTo(false, [this] { Motion.Start(); });
    });
}

bool DiningNPC::HasAnimation(const std::string& animation) const { return graphic && graphic->Has(animation); }

float DiningNPC::GetAnimationDuration(const std::string& animation) const { return graphic ? graphic->LengthOf(animation) : 0; }

void DiningNPC::Play(const std::string& animation, bool loop, std::function<void()> done, float duration) {
    // Drops the end that waited for the previous animation. A timed one still runs, so
    // DiningMotion checks whether it is out of date.
    currAction = {};
    int entry = graphic ? graphic->Play(animation, 1, loop) : 0;
    if (entry == 0) {
        if (done) done();
        return;
    }
    trackEntry = entry;
    if (duration <= 0) currAction = std::move(done);
    else if (done) Dining::Instance().AddTime(duration, OwnedBy(*this, std::move(done)));
}

void DiningNPC::SetForward(bool left) {
    if (graphic) graphic->Owner().SetMirrored(!left);
}

void DiningNPC::SetClip(Graphic* cover) {
    for (Graphic* part : Owner().GetAllBelow<Graphic>()) part->SetBehind(cover);
}

void DiningNPC::SetSize(float value) { Owner().SetScale(zoom * inside * value); }

// Opaque after a third of the way: a half-transparent figure would show the layers below its clothes.
void DiningNPC::SetInside(float part) {
    part = std::clamp(part, 0.0f, 1.0f);
    // Read before `inside` changes, as Size divides by it; otherwise the size would drift with
    // each step at the door.
    float size = Size();
    inside = std::lerp(0.8f, 1.0f, part);
    SetSize(size);
    Owner().GetOrAdd<CanvasGroup>().Alpha = std::min(part * 3, 1.0f);
}

void DiningNPC::Tick(float seconds) {
    if (talking) LowerBubble();
    Motion.Tick(seconds);                            // may end with this guest's leaving
}

// Somebody at the back of the hall would say the first line behind the lobby's counters.
void DiningNPC::LowerBubble() {
    const Node* hall = Dining::Instance().diningRoot();
    if (!hall) return;
    constexpr float counters = 98;                   // with the time until the next energy
    Vec2 at = characterTipBox->Anchored();
    float top = Owner().Map(at, *hall).y + characterTipBox->Rect().Size().y / 2, hidden = top - (hall->Rect().high.y - counters);
    // The anchor is in the guest's own scale: 30 units too high at a scale of 0.6 means 50 down.
    if (hidden > 0) characterTipBox->SetAnchored({at.x, at.y - hidden / Owner().Scale().y});
}

Rect DiningNPC::BubbleOnScreen() const {
    auto corner = [this](Vec2 at) { return Screen::Instance().FromNode(*characterTipBox, at); };
    Vec2 low = corner(characterTipBox->Rect().low);
    Rect place{low, low};
    place.Include(corner(characterTipBox->Rect().high));   // a mirrored one has its corners the other way round
    return place;
}

void DiningNPC::FallSilent() {
    talking = false;
    characterTipBox->SetActive(false);
}

void DiningNPC::OnClick() {
    if (std::exchange(talking, true)) return;
    // The bubble opens to the right, but near the hall's right edge to the left.
    const Node* hall = Dining::Instance().diningRoot();
    bool toTheLeft = hall && Owner().Map({}, *hall).x > hall->Rect().high.x - 400;
    // LowerBubble may have moved the bubble down last time, and it never raises it.
    characterTipBox->SetAnchored({characterTipBox->Anchored().x, talkHeight});
    LowerBubble();
    CommonUtils::ShowBubble(*characterTipBox, toTheLeft);
    talkText->SetText(Text(CommonUtils::GetRandomItem(talks)));
    // Two bubbles over each other could not be read.
    for (const Ref<DiningNPC>& other : Dining::Instance().Guests.All())
        if (other && other != this && other->talking && other->BubbleOnScreen().Overlaps(BubbleOnScreen())) other->FallSilent();
    Dining::Instance().AddTime(GameConfigManager::Instance().GlobalConfig.GameoutNPCTalkBgTime, OwnedBy(*this, [this, said = ++lines] {
        if (said == lines) FallSilent();
    }));
}
