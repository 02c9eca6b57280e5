#include "game/restaurant/dining/DiningMotion.h"

#include "engine/core/Log.h"
#include "engine/draw/Graphic.h"
#include "game/core/RandomUtils.h"
#include "game/core/Ratio.h"
#include "game/restaurant/dining/Dining.h"
#include "game/restaurant/dining/DiningNPC.h"

void DiningMotion::SetPath(DiningPath::NPCPath path) {
    mPath = std::move(path);
    mCurIdx = mPath.curIdx;
    mReverse = mPath.reverse;
}

void DiningMotion::Start() {
    if (started || mPath.points.empty()) return;
    started = true;
    bool there = !mReverse && !mPath.isPlot && mCurIdx + 1 == static_cast<int>(mPath.points.size());
    if (there) Arrive(mCurIdx);                      // already at the last point: performs its actions
    else Next();
}

void DiningMotion::ReStart() {
    if (!mPath.isPlot) return;
    Stop();
    Start();
}

void DiningMotion::Stop() {
    walk.reset();
    mUsePlayer.clear();
    ++actionNumber;
    started = false;
}

void DiningMotion::SetSeat(Node* layer) {
    if (layer && mNPC.Owner().Parent() != layer) mNPC.Owner().SetParent(layer, true);
}

// ---- Walking

void DiningMotion::Tick(float seconds) {
    if (!walk) return;
    walk->walked += seconds;
    float part = std::min(Ratio(walk->walked, walk->length), 1.0f);
    if (walk->length <= 0) part = 1;
    mNPC.Owner().SetLocal(Lerp(walk->from, walk->to, part));
    mNPC.SetSize(std::lerp(walk->fromSize, walk->toSize, part));
    FadeAtDoor();
    if (part < 1) return;
    std::function<void()> done = std::move(walk->done);
    walk.reset();
    done();
}

void DiningMotion::GoTo(Vec2 place, float size, float length, std::function<void()> done) {
    walk = Walk{mNPC.Owner().Local(), place, mNPC.Size(), size, length, 0, std::move(done)};
}

// Most guests walk slightly beside the path, so that two who meet can be told apart.
Vec2 DiningMotion::PlaceAt(const DiningPath::Point& point) const {
    const Node* frame = mNPC.Owner().Parent();
    Vec2 place = frame ? point.wayPoint->Map({}, *frame) : point.wayPoint->World();
    return mPath.isPlot || mPath.NeedPlayer(point.cfg->ID) ? place : place + SideOffset();
}

Vec2 DiningMotion::SideOffset() const { return {0, static_cast<float>(mNPC.id % 3 - 1) * 14}; }

void DiningMotion::Stroll(Vec2 place, float size, float atLeast, std::function<void()> done) {
    Vec2 way = place - mNPC.Owner().Local();
    if (way.Length() < 0.01f) return done();
    bool away = way.y > std::abs(way.x) && mNPC.HasAnimation("walk_B");   // away from the viewer: the figure shows its back
    mNPC.Play(away ? "walk_B" : mReverse && mNPC.HasAnimation("walk_happy") ? "walk_happy" : "walk", true);
    // Figures are drawn facing left, but seen from behind they face right.
    if (way.x != 0) mNPC.SetForward((way.x < 0) != away);
    GoTo(place, size, std::max(Ratio(way.Length(), mNPC.speed), atLeast), std::move(done));
}

void DiningMotion::MoveTo(bool immediate, std::function<void()> done) {
    if (mPath.points.empty()) {
        if (done) done();
        return;
    }
    mCurIdx = std::clamp(mCurIdx, 0, static_cast<int>(mPath.points.size()) - 1);
    const DiningPath::Point& point = mPath.points[static_cast<size_t>(mCurIdx)];
    SetSeat(point.layer.Get());
    auto there = [this, done = std::move(done)] {
        const DiningPath::Point& reached = mPath.points[static_cast<size_t>(mCurIdx)];
        TriggerEvent(reached, false);
        if (reached.cfg->modelleading) mNPC.SetForward(reached.cfg->modelleading == 1);
        if (done) done();
    };
    constexpr float near = 20;
    if (!immediate && (PlaceAt(point) - mNPC.Owner().Local()).Length() >= near)
        return Stroll(PlaceAt(point), point.wayPoint->Scale().x, 2, std::move(there));
    walk.reset();
    mNPC.Owner().SetLocal(PlaceAt(point));
    mNPC.SetSize(point.wayPoint->Scale().x);
    FadeAtDoor();
    there();
}

void DiningMotion::GoThrough(const Node& gate, std::function<void()> done) {
    SetSeat(mPath.points.front().layer.Get());
    Stroll(gate.Map({}, *mNPC.Owner().Parent()) + SideOffset(), gate.Scale().x, 0, std::move(done));
    if (walk) walk->length /= 2;                     // guests don't linger in a kitchen
}

void DiningMotion::Next() {
    int count = static_cast<int>(mPath.points.size());
    int next = mCurIdx + (mReverse ? -1 : 1);
    if (next >= count) {
        if (mPath.isPlot) return EndPlot();
        mReverse = true;
        next = count - 2;
    }
    if (next < 0) {
        Dining::Instance().DestroyNPC(mNPC);
        return;
    }
    TriggerEvent(mPath.points[static_cast<size_t>(mCurIdx)], false);
    const DiningPath::Point& point = mPath.points[static_cast<size_t>(next)];
    Stroll(PlaceAt(point), point.wayPoint->Scale().x, 0, [this, next] { Arrive(next); });
}

void DiningMotion::Arrive(int index) {
    mCurIdx = index;
    const DiningPath::Point& point = mPath.points[static_cast<size_t>(index)];
    SetSeat(point.layer.Get());
    if (point.cfg->modelleading) mNPC.SetForward(point.cfg->modelleading == 1);
    bool acts = mPath.NeedPlayer(point.cfg->ID);
    TriggerEvent(point, acts);
    if (acts && !mReverse && !point.cfg->AnimationId.empty()) BeginAction(CommonUtils::GetRandomItem(point.cfg->AnimationId));
    else Next();
}

// At a point of type Clip, a guest who acts is drawn behind a piece of furniture.
void DiningMotion::TriggerEvent(const DiningPath::Point& point, bool actionPoint) {
    if (point.cfg->eventType != static_cast<int>(WayPointEventType::Clip)) return;
    Node* cover = actionPoint ? Dining::Instance().FindSeat(point.cfg->eventParameter1) : nullptr;
    mNPC.SetClip(cover ? cover->Get<Graphic>() : nullptr);
}

// Guests appear and vanish gradually at the door, but not in stories.
void DiningMotion::FadeAtDoor() {
    constexpr float doorstep = 24;
    float way = mPath.isPlot ? doorstep : (mNPC.Owner().Local() - PlaceAt(mPath.points.front())).Length();
    mNPC.SetInside(way / doorstep);
}

// ---- Acting

void DiningMotion::BeginAction(int actionId) {
    mUsePlayer.clear();
    for (const NPCplayerConfig* next = mPath.tables->GetPlayerCfg(actionId); next; next = mPath.tables->GetPlayerCfg(next->nextAnimationId)) {
        if (std::ranges::find(mUsePlayer, next) != mUsePlayer.end()) {
            Log::Error("action {} of a dining hall refers to itself", next->ID);
            break;
        }
        mUsePlayer.push_back(next);
    }
    std::ranges::reverse(mUsePlayer);
    waypointId = mPath.points[static_cast<size_t>(mCurIdx)].cfg->ID;
    Act();
}

void DiningMotion::Act() {
    if (mUsePlayer.empty()) return Next();
    const NPCplayerConfig& action = *mUsePlayer.back();
    mUsePlayer.pop_back();
    if (action.startPosition != waypointId) {
        Log::Error("action {} of a dining hall begins at point {}, but the guest is at {}", action.ID, action.startPosition, waypointId);
        return Act();
    }
    if (!mNPC.HasAnimation(action.animation)) {
        mUsePlayer.clear();
        return Next();
    }
    // An action ends after its play time, or with its animation if it has none. A walk that ends sooner ends it too.
    std::function<void()> end = [this, now = ++actionNumber, &action] {
        if (now != actionNumber) return;
        ++actionNumber;
        walk.reset();
        ShowFood(action.ID, false);
        waypointId = action.overPosition;
        Act();
    };
    ShowFood(action.ID, true);
    float playtime = static_cast<float>(action.playtime);
    const NPCmoveHungConfig* over = action.overPosition == waypointId ? nullptr : mPath.tables->GetHungCfg(action.overPosition);
    if (Node* place = over ? Dining::Instance().FindSeat(over->hungName) : nullptr) {
        SetSeat(Dining::Instance().Path.GetLayer(over->ID));
        float length = playtime > 0 ? playtime : mNPC.GetAnimationDuration(action.animation);
        GoTo(place->Map({}, *mNPC.Owner().Parent()), place->Scale().x, length, end);
    }
    mNPC.Play(action.animation, playtime > 0, end, playtime);
}

void DiningMotion::ShowFood(int actionId, bool shown) {
    for (const Ref<Node>& food : Dining::Instance().GetPlayerFoods(actionId))
        if (food) food->SetActive(shown);
}

void DiningMotion::EndPlot() {
    const DiningPath::Plot plot = mPath.playPlot;
    started = false;
    if (plot.Callback) plot.Callback();
    if (started) return;                             // the callback has already sent the guest on
    auto wait = [this, plot] {
        if (plot.Time != 0 && !isMoving()) mNPC.Play(plot.standbyAnimation, true);
    };
    mNPC.Play(plot.npcAnimation, plot.Time == 0, wait, mNPC.GetAnimationDuration(plot.npcAnimation));
}
