#include "engine/motion/Tween.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Graphic.h"

#include <numbers>

// Seconds. Rounding, when frames are added up, must not make a tween one frame longer.
static constexpr double tick = 1e-5;

// One running tween, or a part of a sequence. Its state depends only on the time since its start, so that a sequence can also
// run its parts backwards.
class TweenState : public Object {
public:
    TweenState(std::unique_ptr<TweenChange> change, float seconds) : change(std::move(change)), seconds(std::max(seconds, 0.0f)) {}

    void Advance(double delta);
    void Stop();
    void Complete();
    void Append(std::unique_ptr<TweenState> part, bool beside);
    bool Begun() const { return begun; }
    template <class Test>
    bool Concerns(Test test) const {
        return test(*this) || std::any_of(parts.begin(), parts.end(), [&](const Part& part) { return part.tween->Concerns(test); });
    }

    std::unique_ptr<TweenChange> change;
    std::function<void()> onComplete;
    enum Ease ease = Ease::OutQuad;
    double seconds, delay = 0;
    int loops = 1;
    bool backAndForth = false, real = false, paused = false, hasTarget = false;
    bool moves = false;   // it moves its node, and isn't part of a sequence
    Ref<Object> target;
    Ref<Node> node;   // the target, or the node that it is on

private:
    struct Part {
        std::unique_ptr<TweenState> tween;
        double start, length;
        bool done = false;
    };
    enum class Targets { None, Existing, Lost };

    void CheckOwner();
    const std::type_info* Calls() const;

    double Length() const { return loops < 0 ? INFINITY : delay + seconds * loops; }
    Targets TargetState() const;
    bool LostTarget() const { return TargetState() == Targets::Lost; }
    void Seek(double now);
    void Apply(double part);
    void PlayTo(double now);
    void RewindTo(double now);
    void Finish();

    double time = 0, played = 0;
    int64_t pass = 0;
    bool checked = false, begun = false;
    std::vector<Part> parts;   // sorted by start
};

namespace {

struct Running : Service<Running> {
    // Looped over by index, since it can grow meanwhile. Tweens that were moved into a sequence are null until the next step.
    std::vector<std::unique_ptr<TweenState>> all;
};

void Call(const std::function<void()>& action) {
    if (action) Guarded("tween", action);
}

// Two tweens that move the same node would fight until the shorter one ends.
void StopOtherMoves(const TweenState& newest) {
    for (auto& other : Running::Instance().all)
        if (other && other.get() != &newest && other->moves && other->Begun() && other->node == newest.node) other->Stop();
}

}  // namespace

// ---- Time

void TweenState::Advance(double delta) {
    if (!std::exchange(checked, true)) CheckOwner();
    if (paused) return;
    if (LostTarget()) return Stop();
    time += delta;
    if (time > Length() - tick) return Complete();
    Seek(time);
}

void TweenState::Complete() {
    if (loops < 0 || LostTarget()) return Stop();
    time = Length();
    Seek(time);
    if (!Alive()) return;
    // The tween ends before the action runs, since that may store a new tween in the same handle.
    auto action = std::move(onComplete);
    Stop();
    Call(action);
}

void TweenState::Stop() {
    InvalidateRefs();
    for (Part& part : parts) part.tween->Stop();
}

// Sets everything to its state `now` seconds after the start.
void TweenState::Seek(double now) {
    now -= delay;
    if (!begun && now < 0) return;
    if (!std::exchange(begun, true)) {
        if (moves) StopOtherMoves(*this);
        if (change && !Guarded("tween", [this] { change->Begin(); })) return Stop();
    }

    int64_t last = loops < 0 ? INT64_MAX : std::max(loops, 1) - 1;
    double passes = 0;
    if (seconds > 0) passes = std::max(now, 0.0) / seconds;
    else if (now >= 0) passes = static_cast<double>(loops < 0 ? pass + 1 : last + 1);
    int64_t wanted = std::min(static_cast<int64_t>(passes), last);
    // A sequence leaves out none of its calls, however long the frame was.
    for (; !parts.empty() && pass < wanted; ++pass) {
        Apply(backAndForth && pass % 2 ? 0 : 1);
        if (!Alive()) return;
        if (!backAndForth) RewindTo(0);
    }
    pass = wanted;
    double part = std::min(passes - static_cast<double>(wanted), 1.0);
    Apply(backAndForth && pass % 2 ? 1 - part : part);
}

void TweenState::Apply(double part) {
    if (ease != Ease::Linear) part = Eased(ease, static_cast<float>(part));
    if (change && !Guarded("tween", [&] { change->Apply(static_cast<float>(part)); })) return Stop();
    if (parts.empty()) return;
    double now = part * seconds;
    if (now < played) RewindTo(now);
    else PlayTo(now);
}

void TweenState::PlayTo(double now) {
    played = now;
    for (size_t i = 0; i < parts.size() && Alive() && parts[i].start < now + tick; ++i) {
        if (parts[i].done) continue;
        TweenState& tween = *parts[i].tween;
        bool ends = now > parts[i].start + parts[i].length - tick;
        parts[i].done = ends;
        if (!tween.Alive() || tween.LostTarget()) continue;
        tween.Seek(ends ? parts[i].length : now - parts[i].start);
        if (!ends || !tween.Alive()) continue;
        auto action = tween.onComplete;   // a copy: it may be replaced while it runs, and is needed again in the next loop
        Call(action);
    }
}

// Nothing is called on the way back, but parts that lie ahead again will repeat their calls.
void TweenState::RewindTo(double now) {
    played = now;
    for (size_t i = parts.size(); i-- > 0;) {
        Part& part = parts[i];
        if (now > 0 && part.start + part.length <= now) continue;
        part.done = false;
        if (part.tween->begun && part.tween->Alive() && !part.tween->LostTarget()) part.tween->Seek(std::max(now - part.start, 0.0));
    }
}

// ---- Targets and parts

// A sequence without a target of its own goes on as long as one of its parts' targets exists, or if its parts have none.
TweenState::Targets TweenState::TargetState() const {
    if (hasTarget) return target ? Targets::Existing : Targets::Lost;
    Targets all = Targets::None;
    for (const Part& part : parts) {
        Targets each = part.tween->TargetState();
        if (each == Targets::Existing) return each;
        if (each == Targets::Lost) all = each;
    }
    return all;
}

// A tween without a target may call into a window that has closed, so that is logged.
void TweenState::CheckOwner() {
    const std::type_info* called = TargetState() == Targets::None ? Calls() : nullptr;
    if (called) Log::Error("a tween that calls {} has no owner: end it with .On(*this)", ClassName(*called));
}

// The type of the first function that it calls; null if there is none.
const std::type_info* TweenState::Calls() const {
    if (change) return &change->Source();
    if (onComplete) return &onComplete.target_type();
    for (const Part& part : parts)
        if (const std::type_info* called = part.tween->Calls()) return called;
    return nullptr;
}

void TweenState::Append(std::unique_ptr<TweenState> tween, bool beside) {
    if (tween->loops < 0) {
        Log::Error("an endless tween cannot be part of a sequence");
        tween->loops = 1;
    }
    tween->moves = false;
    double start = beside && !parts.empty() ? parts.back().start : seconds;
    double length = tween->Length();
    seconds = std::max(seconds, start + length);
    parts.push_back({std::move(tween), start, length});
}

// ---- Handles

Tween Tween::Make(std::unique_ptr<TweenChange> change, float seconds) {
    Tween tween;
    auto& all = Running::Instance().all;
    all.push_back(std::make_unique<TweenState>(std::move(change), seconds));
    tween.state = all.back().get();
    return tween;
}

Tween Tween::Moving(Node& node, const Tween& tween) {
    tween.state->moves = true;
    return tween.On(node);
}

Tween Tween::Move(Node& node, Vec2 to, float seconds) {
    return Moving(node, Value([at = &node] { return at->Local(); }, to, seconds, [at = &node](Vec2 now) { at->SetLocal(now); }));
}

Tween Tween::MoveAnchored(Node& node, Vec2 to, float seconds) {
    return Moving(node, Value([at = &node] { return at->Anchored(); }, to, seconds, [at = &node](Vec2 now) { at->SetAnchored(now); }));
}

Tween Tween::MoveWorld(Node& node, Vec2 to, float seconds) {
    return Moving(node, Value([at = &node] { return at->World(); }, to, seconds, [at = &node](Vec2 now) { at->SetWorld(now); }));
}

Tween Tween::Scale(Node& node, Vec2 to, float seconds) {
    return Value([at = &node] { return at->Scale(); }, to, seconds, [at = &node](Vec2 now) { at->SetScale(now); }).On(node);
}

Tween Tween::Fade(Graphic& graphic, float alpha, float seconds) {
    return Value([at = &graphic] { return at->Tint().a; }, alpha, seconds, [at = &graphic](float now) { at->SetAlpha(now); }).On(graphic);
}

Tween Tween::Fade(CanvasGroup& group, float alpha, float seconds) {
    return Value([at = &group] { return at->Alpha; }, alpha, seconds, [at = &group](float now) { at->Alpha = now; }).On(group);
}

Tween Tween::Turn(Node& node, float degrees, float seconds) {
    struct Turning : TweenChange {
        Turning(Node& node, float degrees) : node(node), degrees(degrees) {}
        void Begin() override { from = node.Rotation(); }
        void Apply(float part) override { node.SetRotation(from + degrees * part); }
        Node& node;
        float degrees, from = 0;
    };
    return Make(std::make_unique<Turning>(node, degrees), seconds).On(node);
}

Tween Tween::ShakeScale(Node& node, float seconds, float strength, int swings) {
    struct Shaking : TweenChange {
        Shaking(Node& node, float strength, int swings) : node(node), strength(strength), swings(swings) {}
        ~Shaking() override {
            if (swinging && node) node->SetShakeFactor({1, 1});   // the tween was stopped before its end
        }
        void Apply(float part) override {
            float swing = strength * (1 - part) * std::sin(part * static_cast<float>(swings) * 2 * std::numbers::pi_v<float>);
            swinging = part < 1;
            node->SetShakeFactor(swinging ? Vec2{1 + swing, 1 - swing} : Vec2{1, 1});
        }
        Ref<Node> node;
        float strength;
        int swings;
        bool swinging = false;
    };
    return Make(std::make_unique<Shaking>(node, strength, swings), seconds).On(node).Ease(Ease::Linear);
}

Tween Tween::After(float seconds, std::function<void()> action) {
    return Make(nullptr, 0).Delay(seconds).OnComplete(std::move(action));
}

Tween Tween::Every(float seconds, std::function<void()> action) { return Sequence().Call(std::move(action)).Wait(seconds).Loop(); }

Tween Tween::Ease(enum Ease ease) const {
    if (state) state->ease = ease;
    return *this;
}

Tween Tween::Delay(float seconds) const {
    if (state) state->delay = std::max(seconds, 0.0f);
    return *this;
}

Tween Tween::Loop(int times) const {
    if (state) state->loops = times < 0 ? endless : std::max(times, 1);
    return *this;
}

Tween Tween::BackAndForth(int times) const {
    if (state) state->backAndForth = true;
    return Loop(times);
}

Tween Tween::RealTime() const {
    if (state) state->real = true;
    return *this;
}

Tween Tween::On(Node& target) const {
    if (!state) return *this;
    state->target = target;
    state->node = target;
    state->hasTarget = true;
    return *this;
}

Tween Tween::On(Component& target) const {
    if (!state) return *this;
    On(target.Owner());
    state->target = target;
    return *this;
}

Tween Tween::OnComplete(std::function<void()> action) const {
    if (state) state->onComplete = std::move(action);
    return *this;
}

void Tween::Pause() const {
    if (state) state->paused = true;
}

void Tween::Play() const {
    if (state) state->paused = false;
}

void Tween::Kill() const {
    if (state) state->Stop();
}

void Tween::Complete() const {
    if (state) state->Complete();
}

bool Tween::Alive() const { return static_cast<bool>(state); }
bool Tween::Playing() const { return state && !state->paused; }

Sequence::Sequence() : Tween(Make(nullptr, 0).Ease(Ease::Linear)) {}

Sequence Sequence::Append(Tween next) const { return Add(next, false); }
Sequence Sequence::Join(Tween beside) const { return Add(beside, true); }

Sequence Sequence::Add(const Tween& tween, bool beside) const {
    const TweenState* part = tween.state.Get();
    if (!state || !part || state == part) return *this;
    auto& all = Running::Instance().all;
    auto found = std::find_if(all.rbegin(), all.rend(), [&](auto& each) { return each.get() == part; });
    if (found != all.rend()) state->Append(std::move(*found), beside);
    return *this;
}

// ---- Many at once

std::vector<Ref<TweenState>> Tweens::Find() const {
    auto concerns = [this](const TweenState& tween) {
        switch (scope) {
        case Scope::Node: return tween.node.Get() == target;
        case Scope::Component: return tween.target.Get() == target;
        case Scope::Below: return tween.node && tween.node->IsBelow(static_cast<const Node&>(*target));
        default: return true;
        }
    };
    std::vector<Ref<TweenState>> found;
    for (auto& tween : Running::Instance().all)
        if (tween && tween->Alive() && tween->Concerns(concerns)) found.emplace_back(tween.get());
    return found;
}

void Tweens::Pause() const {
    for (auto& tween : Find()) tween->paused = true;
}

void Tweens::Play() const {
    for (auto& tween : Find()) tween->paused = false;
}

void Tweens::Kill() const {
    for (auto& tween : Find()) tween->Stop();
}

void Tweens::Complete() const {
    for (auto& tween : Find())
        if (tween) tween->Complete();   // completing another one may have ended it
}

int Tweens::Count() const { return static_cast<int>(Find().size()); }

void Tweens::Step() {
    auto& all = Running::Instance().all;
    double scaled = Clock::Instance().Delta(), real = Clock::Instance().RealDelta();
    // Tweens that are started from here on begin in the next frame.
    for (size_t i = 0, count = all.size(); i < count; ++i)
        if (all[i] && all[i]->Alive()) all[i]->Advance(all[i]->real ? real : scaled);
    std::erase_if(all, [](auto& tween) { return !tween || !tween->Alive(); });
}
