#include "game/ui/windows/BGComment.h"

#include "engine/core/Clock.h"
#include "engine/core/PerRun.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Image.h"

COMPONENT(BGComment)

namespace {

struct Shades {
    std::vector<BGComment*> open;       // the latest one last
    float vanished = 0;                 // the darkness that is left where a shade vanished with no other open: the next one takes it over
    int64_t vanishedFrame = -1;
    Ref<Node> dusk;                     // fades there
};

Shades& All() {
    static PerRun<Shades> shades;
    return *shades;
}

// With the shares as exponents, overlapping shades let as much light through as a single one.
void Darken(Node& shade, float part) {
    constexpr float through = 0.28f;    // what the picture UICommon/Frame:shade lets through
    shade.Get<Graphic>()->SetAlpha((1 - std::pow(through, part)) / (1 - through));
}

// A window was closed without its animation, and no other follows at once: all that it had dimmed brightens as fast as behind other
// windows.
void Brighten(const Node& window, float from) {
    Node* windows = window.Parent();
    Node* dusk = windows && windows->Parent() ? windows->Parent()->Find("Dusk") : nullptr;
    All().dusk = dusk;
    if (!dusk || from < 0.01f) return;
    Tweens::Of(*dusk).Kill();
    Darken(*dusk, from);
    dusk->SetActive(true);
    if (const Canvas* place = Canvas::Of(window)) {
        dusk->Get<Canvas>()->SetLayer(place->Layer());
        dusk->Get<Canvas>()->SetOrder(place->Order());
    }
    Tween::Value(from, 0.0f, 0.16f * from, [dusk](float now) { Darken(*dusk, All().vanished = now); })
        .Ease(Ease::Linear)
        .On(*dusk)
        .RealTime()
        .OnComplete([dusk] { dusk->SetActive(false); });
}

}  // namespace

void BGComment::Show(float part) {
    share = part;
    Darken(Owner(), part);
}

void BGComment::SetCovered(bool now) {
    if ((staysCovered && !now) || std::exchange(covered, now) == now) return;
    for (Node* each : Owner().Parent()->Children()) {
        if (each == &Owner()) continue;
        CanvasGroup& seen = each->GetOrAdd<CanvasGroup>();
        Tweens::Of(seen).Kill();        // it may still be fading the other way
        Tween::Fade(seen, now ? 0.0f : 1.0f, 0.16f).RealTime();
    }
}

// The latest one in the highest layer. Notices that must be answered stay in front of what opens later.
BGComment* BGComment::Front() {
    BGComment* front = nullptr;
    int highest = 0;
    for (BGComment* shade : All().open) {
        const Canvas* canvas = Canvas::Of(shade->Owner());
        const int layer = canvas ? canvas->LayerIndex() : 0;
        if (shade->leaving || layer < highest) continue;
        front = shade;
        highest = layer;
    }
    return front;
}

void BGComment::UpdateAll() {
    const BGComment* front = Front();
    for (BGComment* shade : All().open) {
        shade->fading.Kill();
        if (!shade->leaving) shade->SetCovered(shade != front);
        else if (!front) continue;      // the next window may open as soon as this one is gone: the scene would flash up in between
        float part = shade == front ? 1 : 0;
        if (shade->share == part) continue;
        shade->fading = Tween::Value(shade->share, part, 0.16f, [shade](float now) { shade->Show(now); }).Ease(Ease::Linear).On(*shade).RealTime();
    }
}

void BGComment::OnEnabled() {
    // A season's windows have a frame of their own. Until the first one had read it, the scene would flash up.
    const Image* picture = Owner().Get<Image>();
    if (const SpriteRef shade = picture ? picture->Sprite() : nullptr; shade && shade->page && !shade->page->Ready()) shade->page->Wait();
    Shades& shades = All();
    leaving = false;
    bool fades = shades.dusk && shades.dusk->Active();
    Show(fades || shades.vanishedFrame == Clock::Instance().Frame() ? shades.vanished : 0);
    if (fades) shades.dusk->SetActive(false);
    shades.vanished = 0;
    shades.open.push_back(this);
    UpdateAll();
}

void BGComment::OnDisabled() {
    Shades& shades = All();
    std::erase(shades.open, this);
    fading.Kill();
    BGComment* next = Front();
    if (!next && !shades.open.empty()) next = shades.open.back();   // it is closing, too
    if (next) {
        next->Show(std::min(1.0f, next->share + share));
    } else {
        shades.vanished = share;
        shades.vanishedFrame = Clock::Instance().Frame();
        Brighten(*Owner().Parent(), share);
    }
    UpdateAll();
}

void BGComment::StayDark() {
    All().vanished = 1;
    All().vanishedFrame = Clock::Instance().Frame();
}

void BGComment::StayCovered() { staysCovered = true; }

void BGComment::Leave() {
    leaving = true;
    UpdateAll();
}
