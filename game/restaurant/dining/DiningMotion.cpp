/*
 * Drives one guest along a path as a chain of callbacks. Next chooses the following point, Stroll
 * and GoTo set up the walk, Tick carries it forward, and its `done` leads to Arrive, which either
 * performs the point's actions through BeginAction and Act or calls Next again. SetPath must come
 * first, then MoveTo, which brings `curIdx` into range, then Start. Stop breaks the chain by
 * dropping the walk and raising `actionNumber`. Next may destroy the guest, and this object with
 * them, so nothing may touch members after a call that can lead there.
 */
#include "game/restaurant/dining/DiningMotion.h"

#include "engine/core/Log.h"
#include "engine/draw/Graphic.h"
#include "game/core/RandomUtils.h"
#include "game/core/Ratio.h"
#include "game/restaurant/dining/Dining.h"
#include "game/restaurant/dining/DiningNPC.h"

// The guest's direction is kept apart from the path's own `reverse`, which stays as given when the
// guest turns round. Dining::LeavePath reads the latter, and so still frees the path of a guest on
// their way back.
void DiningMotion::SetPath(DiningPath::NPCPath path) {
    currentPath = std::move(path);
    curIdx = currentPath.curIdx;
    reverse = currentPath.reverse;
}

void DiningMotion::Start() {
    if (started || currentPath.points.empty()) return;
    started = true;
    bool there = !reverse && !currentPath.isPlot && curIdx + 1 == static_cast<int>(currentPath.points.size());
    if (there) Arrive(curIdx);                       // already at the last point: performs its actions
    else Next();
}

void DiningMotion::ReStart() {
    if (!currentPath.isPlot) return;
    // Clears `started`, or Start would do nothing. `curIdx` stays, so a guest at the end goes
    // straight to EndPlot again.
    Stop();
    FadeAtDoor();                                    // whoever stands in the door would stay half transparent
    Start();
}

void DiningMotion::Stop() {
    walk.reset();
    actions.clear();
    // An end callback may still wait in the figure or in the hall's timers; the new number makes
    // it do nothing.
    ++actionNumber;
    started = false;
    ShowFood(foodOf, false);
}

void DiningMotion::SetSeat(Node* layer) {
    if (layer && npc.Owner().Parent() != layer) npc.Owner().SetParent(layer, true);
}

// ---- Walking

void DiningMotion::Tick(float seconds) {
    if (!walk) return;
    walk->walked += seconds;
    float part = std::min(Ratio(walk->walked, walk->length), 1.0f);
    if (walk->length <= 0) part = 1;
    npc.Owner().SetLocal(Lerp(walk->from, walk->to, part));
    npc.SetSize(std::lerp(walk->fromSize, walk->toSize, part));
    FadeAtDoor();
    if (part < 1) return;
    // `done` may set the next walk or remove the guest, so it is moved out and the walk cleared
    // first, and nothing follows the call.
    std::function<void()> done = std::move(walk->done);
    walk.reset();
    done();
}

void DiningMotion::GoTo(Vec2 place, float size, float length, std::function<void()> done) {
    walk = Walk{npc.Owner().Local(), place, npc.Size(), size, length, 0, std::move(done)};
}

// Most guests walk slightly beside the path, so that two who meet can be told apart.
Vec2 DiningMotion::PlaceAt(const DiningPath::Point& point) const {
    const Node* frame = npc.Owner().Parent();
    Vec2 place = frame ? point.wayPoint->Map({}, *frame) : point.wayPoint->World();
    return currentPath.isPlot || currentPath.NeedPlayer(point.cfg->ID) ? place : place + SideOffset();
}

// Three lanes by number: guest 3 walks at -14, guest 4 at 0, guest 5 at 14.
Vec2 DiningMotion::SideOffset() const { return {0, static_cast<float>(npc.id % 3 - 1) * 14}; }

void DiningMotion::Stroll(Vec2 place, float size, float atLeast, std::function<void()> done) {
    Vec2 way = place - npc.Owner().Local();
    if (way.Length() < 0.01f) return done();
    bool away = way.y > std::abs(way.x) && npc.HasAnimation("walk_B");   // away from the viewer: the figure shows its back
    npc.Play(away ? "walk_B" : reverse && npc.HasAnimation("walk_happy") ? "walk_happy" : "walk", true);
    // Figures are drawn facing left, but seen from behind they face right.
    if (way.x != 0) npc.SetForward((way.x < 0) != away);
    // With a speed of 100, a way of 300 takes 3 seconds; one of 100 takes 1, or 2 if `atLeast` is
    // 2.
    GoTo(place, size, std::max(Ratio(way.Length(), npc.speed), atLeast), std::move(done));
}

void DiningMotion::MoveTo(bool immediate, std::function<void()> done) {
    if (currentPath.points.empty()) {
        if (done) done();
        return;
    }
    curIdx = std::clamp(curIdx, 0, static_cast<int>(currentPath.points.size()) - 1);
    const DiningPath::Point& point = currentPath.points[static_cast<size_t>(curIdx)];
    // The layer comes first, since PlaceAt gives the place in the space of the figure's parent.
    SetSeat(point.layer.Get());
    auto there = [this, done = std::move(done)] {
        const DiningPath::Point& reached = currentPath.points[static_cast<size_t>(curIdx)];
        TriggerEvent(reached, false);
        // 1 turns the guest to the left, another value to the right, and 0 leaves them as they
        // walked.
        if (reached.cfg->modelleading) npc.SetForward(reached.cfg->modelleading == 1);
        if (done) done();
    };
    // Nearer than this, a stroll of at least 2 seconds would be a creep, so the guest is set on
    // the spot.
    constexpr float near = 20;
    if (!immediate && (PlaceAt(point) - npc.Owner().Local()).Length() >= near)
        return Stroll(PlaceAt(point), point.wayPoint->Scale().x, 2, std::move(there));
    walk.reset();
    npc.Owner().SetLocal(PlaceAt(point));
    npc.SetSize(point.wayPoint->Scale().x);
    FadeAtDoor();
    there();
}

void DiningMotion::GoThrough(const Node& gate, std::function<void()> done) {
    SetSeat(currentPath.points.front().layer.Get());
    Stroll(gate.Map({}, *npc.Owner().Parent()) + SideOffset(), gate.Scale().x, 0, std::move(done));
    if (walk) walk->length /= 2;                     // guests don't linger in a kitchen
}

void DiningMotion::Next() {
    int count = static_cast<int>(currentPath.points.size());
    int next = curIdx + (reverse ? -1 : 1);
    // At the end guests turn: with 5 points, index 5 becomes 3, as they already stand at 4. With a
    // single point it becomes -1, and they leave.
    if (next >= count) {
        if (currentPath.isPlot) return EndPlot();
        reverse = true;
        next = count - 2;
    }
    if (next < 0) {
        Dining::Instance().DestroyNPC(npc);
        return;
    }
    TriggerEvent(currentPath.points[static_cast<size_t>(curIdx)], false);
    const DiningPath::Point& point = currentPath.points[static_cast<size_t>(next)];
    Stroll(PlaceAt(point), point.wayPoint->Scale().x, 0, [this, next] { Arrive(next); });
}

void DiningMotion::Arrive(int index) {
    curIdx = index;
    const DiningPath::Point& point = currentPath.points[static_cast<size_t>(index)];
    SetSeat(point.layer.Get());
    if (point.cfg->modelleading) npc.SetForward(point.cfg->modelleading == 1);
    bool acts = currentPath.NeedPlayer(point.cfg->ID);
    TriggerEvent(point, acts);
    if (acts && !reverse && !point.cfg->AnimationId.empty()) BeginAction(CommonUtils::GetRandomItem(point.cfg->AnimationId));
    else Next();
}

// At a point of type Clip, a guest who acts is drawn behind a piece of furniture.
void DiningMotion::TriggerEvent(const DiningPath::Point& point, bool actionPoint) {
    if (point.cfg->eventType != static_cast<int>(WayPointEventType::Clip)) return;
    Node* cover = actionPoint ? Dining::Instance().FindSeat(point.cfg->eventParameter1) : nullptr;
    npc.SetClip(cover ? cover->Get<Graphic>() : nullptr);
}

// Guests appear and vanish gradually at the door, but not in stories.
void DiningMotion::FadeAtDoor() {
    // 12 units from the first point gives 0.5, and from 24 on the guest is fully inside. In a
    // story the full distance is assumed.
    constexpr float doorstep = 24;
    float way = currentPath.isPlot ? doorstep : (npc.Owner().Local() - PlaceAt(currentPath.points.front())).Length();
    npc.SetInside(way / doorstep);
}

// ---- Acting

void DiningMotion::BeginAction(int actionId) {
    actions.clear();
    for (const NPCplayerConfig* next = currentPath.tables->GetPlayerCfg(actionId); next; next = currentPath.tables->GetPlayerCfg(next->nextAnimationId)) {
        if (std::ranges::find(actions, next) != actions.end()) {
            Log::Error("action {} of a dining hall refers to itself", next->ID);
            break;
        }
        actions.push_back(next);
    }
    std::ranges::reverse(actions);
    waypointId = currentPath.points[static_cast<size_t>(curIdx)].cfg->ID;
    Act();
}

void DiningMotion::Act() {
    if (actions.empty()) return Next();
    const NPCplayerConfig& action = *actions.back();
    actions.pop_back();
    if (action.startPosition != waypointId) {
        Log::Error("action {} of a dining hall begins at point {}, but the guest is at {}", action.ID, action.startPosition, waypointId);
        return Act();
    }
    if (!npc.HasAnimation(action.animation)) {
        actions.clear();
        return Next();
    }
    // An action ends after its play time, or with its animation if it has none. A walk that ends sooner ends it too.
    std::function<void()> end = [this, now = ++actionNumber, &action] {
        // Both the walk and the animation call this. The first raises the number, so the second
        // does nothing, even if Act has started no new action.
        if (now != actionNumber) return;
        ++actionNumber;
        walk.reset();
        ShowFood(action.ID, false);
        // The next action must start where this one ended, or Act skips it.
        waypointId = action.overPosition;
        Act();
    };
    ShowFood(action.ID, true);
    float playtime = static_cast<float>(action.playtime);
    const NPCmoveHungConfig* over = action.overPosition == waypointId ? nullptr : currentPath.tables->GetHungCfg(action.overPosition);
    if (Node* place = over ? Dining::Instance().FindSeat(over->hungName) : nullptr) {
        SetSeat(Dining::Instance().Path.GetLayer(over->ID));
        float length = playtime > 0 ? playtime : npc.GetAnimationDuration(action.animation);
        GoTo(place->Map({}, *npc.Owner().Parent()), place->Scale().x, length, end);
    }
    // With a playtime of 6, an animation of 2 seconds loops until the timer ends the action; with
    // 0 it plays once.
    npc.Play(action.animation, playtime > 0, end, playtime);
}

void DiningMotion::ShowFood(int actionId, bool shown) {
    foodOf = shown ? actionId : 0;
    for (const Ref<Node>& food : Dining::Instance().GetPlayerFoods(actionId))
        if (food) food->SetActive(shown);
}

void DiningMotion::EndPlot() {
    // Copied, because the callback may give the guest another path.
    const DiningPath::Plot plot = currentPath.playPlot;
    // Cleared before the callback, so that it can call Start and the check below notices.
    started = false;
    if (plot.Callback) plot.Callback();
    if (started) return;                             // the callback has already sent the guest on
    auto wait = [this, plot] {
        if (plot.Time != 0 && currentPath.isPlot && !isMoving()) npc.Play(plot.standbyAnimation, true);
    };
    npc.Play(plot.npcAnimation, plot.Time == 0, wait, npc.GetAnimationDuration(plot.npcAnimation));
}
