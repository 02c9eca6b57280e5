/*
 * Moves `part` between 0 and 1 in a quarter of a second and draws a hole that shrinks as it grows.
 * Close and Open only set a direction; Step does the moving, counts the time while it is closed,
 * and deactivates the node once it is fully open. The waits take a missing wipe as done, so
 * nothing hangs on it.
 */
#include "game/ui/windows/SceneWipe.h"

#include "engine/core/Clock.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Input.h"
#include "engine/ui/Spotlight.h"
#include "game/ui/windows/UIRoot.h"

COMPONENT(SceneWipe)

static constexpr float duration = 0.25f;

void SceneWipe::Close() { Close(Input::Instance().Position()); }

void SceneWipe::Close(Vec2 pixel) {
    if (IsClosed()) direction = 1;                   // also when it was about to open
    else if (direction <= 0) StartMoving(1, pixel);
}

Wait SceneWipe::Closed() {
    Ref<SceneWipe> wipe = UIRoot::Instance().Wipe();
    return Until([wipe] { return !wipe || wipe->IsClosed(); });
}

void SceneWipe::Open(Vec2 pixel) {
    if (part > 0 && direction >= 0) StartMoving(-1, pixel);
}

void SceneWipe::StartMoving(float way, Vec2 pixel) {
    direction = way;
    closedFor = 0;
    if (!Screen::Instance().ToNode(Owner(), pixel, place)) place = {};
    Owner().SetActive(true);
    Owner().Get<Spotlight>()->SetTakesTaps(way > 0);
    if (Node* pan = Owner().Find("Pan")) pan->SetActive(false);
    Draw();
}

Wait SceneWipe::Opening() {
    Ref<SceneWipe> wipe = UIRoot::Instance().Wipe();
    return Until([wipe] { return !wipe || !wipe->IsClosed(); });
}

Wait SceneWipe::Opened() { return Until(IsOpen); }

bool SceneWipe::IsOpen() {
    const SceneWipe* wipe = UIRoot::Instance().Wipe();
    // Goes by the node, not by `part`: StartMoving activates it while `part` is still 0.
    return !wipe || !wipe->Owner().Active();
}

// Real time, within limits: no stall skips it, and it moves even if the clock stands still, because the game waits for it.
void SceneWipe::Step() {
    // A stall adds at most 0.05 / 0.25 = 0.2 to `part`, so closing takes at least five steps.
    float seconds = std::clamp(Clock::Instance().RealDelta(), 1 / 240.0f, 1 / 20.0f);
    if (IsClosed() && direction >= 0) {
        closedFor += seconds;
        constexpr float noticed = 0.35f;             // from then on it is a wait: shows a tossed pan
        if (Node* pan = Owner().Find("Pan")) pan->SetActive(closedFor > noticed);
        return;
    }
    part = std::clamp(part + direction * seconds / duration, 0.0f, 1.0f);
    if (part <= 0) {
        direction = 0;
        Owner().SetActive(false);
    }
    Draw();
}

void SceneWipe::Draw() {
    Rect sheet = Owner().Rect();
    // Reaches the farthest corner and 20 beyond: with a sheet of 800 by 600 and the hole 100 right
    // of its centre, (100 + 400, 0 + 300) is 583 long, which gives 603.
    float farthest = (Vec2{std::abs(place.x - sheet.Center().x), std::abs(place.y - sheet.Center().y)} + sheet.Size() / 2).Length() + 20;
    float radius = farthest * (1 - part) * (1 - part);
    Owner().Get<Spotlight>()->SetHole(place, {radius, radius});
}
