// Values that change over time: what moves, grows, turns and fades.
//
//     Tween::Move(coin, slot, 0.3f).Ease(Ease::OutBack).Delay(0.1f).OnComplete([this] { Land(); });
//
//     Sequence().Append(Tween::Scale(panel, 1.1f, 0.08f))
//               .Append(Tween::Scale(panel, 1, 0.08f)).Join(Tween::Fade(label, 0, 0.08f))
//               .Call([this] { Close(); })
//               .On(*this);
//
//     Tween::After(1, [this] { Hide(); }).On(*this);
//     Tween::Value(0, coins, 0.5f, [this](int now) { Show(now); }).On(*this);
//     Tween::Every(1, [this] { ShowTimeLeft(); }).On(*this);
//
// A tween reads its start value when it starts, also runs on hidden nodes, and ends silently when its target is destroyed. One that
// calls functions needs a target (On), or it could call into a window that has closed. If it has none, that is logged.
#pragma once

#include "engine/core/Color.h"
#include "engine/core/Node.h"
#include "engine/motion/Ease.h"

#include <typeinfo>

class CanvasGroup;
class Graphic;
class TweenState;

// What a tween changes: Begin reads the start value, Apply goes a part of the way.
struct TweenChange {
    virtual ~TweenChange() = default;
    virtual void Begin() {}
    virtual void Apply(float /*part*/) {}
    virtual const std::type_info& Source() const { return typeid(*this); }   // for messages
};

// A plain handle, which may be copied and kept. After the tween's end, calls do nothing.
class Tween {
public:
    // -- What changes. When a move starts, it ends any other move of its node. Moves in sequences neither do that nor are ended.
    static Tween Move(Node& node, Vec2 to, float seconds);               // its local position
    static Tween MoveAnchored(Node& node, Vec2 to, float seconds);
    static Tween MoveWorld(Node& node, Vec2 to, float seconds);
    static Tween Scale(Node& node, Vec2 to, float seconds);
    static Tween Scale(Node& node, float to, float seconds) { return Scale(node, Vec2{to, to}, seconds); }
    static Tween ShakeScale(Node& node, float seconds, float strength = 0.1f, int swings = 5);   // doesn't change Node::Scale
    static Tween Turn(Node& node, float degrees, float seconds);         // by this angle, which may exceed 360
    static Tween Fade(Graphic& graphic, float alpha, float seconds);
    static Tween Fade(CanvasGroup& group, float alpha, float seconds);
    // Passes any other number, Vec2 or Color to `set`. `from` is a value, or a function that returns it at the start.
    template <class From, class To, class Set>
    static Tween Value(From from, To to, float seconds, Set set);
    static Tween After(float seconds, std::function<void()> action);
    static Tween Every(float seconds, std::function<void()> action);     // again and again, first now or after a Delay
    static Tween Make(std::unique_ptr<TweenChange> change, float seconds);

    // -- How
    Tween Ease(enum Ease ease) const;                    // default: Ease::OutQuad, for a sequence Linear
    Tween Delay(float seconds) const;
    Tween Loop(int times = endless) const;               // each time from the start
    Tween BackAndForth(int times = endless) const;       // there and back counts as two times
    Tween RealTime() const;                              // whatever the clock's scale is
    Tween On(Node& target) const;
    Tween On(Component& target) const;
    Tween OnComplete(std::function<void()> action) const;

    // -- While it runs
    void Pause() const;
    void Play() const;
    void Kill() const;                                   // stays where it is; nothing more is called
    void Complete() const;                               // goes to its end and makes all calls on the way; an endless one just ends
    bool Alive() const;                                  // also true while paused
    bool Playing() const;

    static constexpr int endless = -1;

private:
    friend class Sequence;
    static Tween Moving(Node& node, const Tween& tween);
    Ref<TweenState> state;
};

// Tweens that run one after the other, or together. Like any tween, it runs from the moment that it is made.
class Sequence : public Tween {
public:
    Sequence();
    Sequence Append(Tween next) const;                   // after everything added so far
    Sequence Join(Tween beside) const;                   // together with the last appended one
    Sequence Wait(float seconds) const { return Append(After(seconds, {})); }
    Sequence Call(std::function<void()> action) const { return Append(After(0, std::move(action))); }

private:
    Sequence Add(const Tween& tween, bool beside) const;
};

// Many tweens at once: Tweens::Below(restaurant).Kill();
class Tweens {
public:
    static Tweens Of(const Node& node) { return {Scope::Node, &node}; }
    static Tweens Of(const Component& component) { return {Scope::Component, &component}; }
    static Tweens Below(const Node& node) { return {Scope::Below, &node}; }    // the node itself included
    static Tweens All() { return {Scope::All, nullptr}; }

    void Pause() const;
    void Play() const;
    void Kill() const;
    void Complete() const;
    int Count() const;

    static void Step();                                  // called once a frame

private:
    enum class Scope { Node, Component, Below, All };
    Tweens(Scope scope, const Object* target) : scope(scope), target(target) {}
    std::vector<Ref<TweenState>> Find() const;

    Scope scope;
    const Object* target;
};

// co_await Ended(tween) also returns if the tween is killed. If its callbacks hold texts or lists, name it on the line before.
inline Wait Ended(Tween tween) {
    return Until([tween] { return !tween.Alive(); });
}

// ---- Implementation of Value

template <class T>
T Between(const T& from, const T& to, float part) {
    if (part == 1) return to;
    if constexpr (std::is_integral_v<T>) return static_cast<T>(from + std::llround((static_cast<double>(to) - static_cast<double>(from)) * part));
    else if constexpr (std::is_floating_point_v<T>) return from + (to - from) * part;
    else return Lerp(from, to, part);
}

// Between whole numbers, `set` gets fractions, too, if it takes a float.
template <class Set, class T>
using StepType = std::conditional_t<std::is_integral_v<T> && requires(Set& set, float part) { set({part}); }, float, T>;

template <class T, class Get, class Set>
struct ValueChange final : TweenChange {
    ValueChange(Get get, T to, Set set) : get(std::move(get)), set(std::move(set)), to(to) {}
    void Begin() override { from = static_cast<T>(get()); }
    void Apply(float part) override { set(Between(from, to, part)); }
    const std::type_info& Source() const override { return typeid(Set); }

    Get get;
    Set set;
    T from{}, to;
};

template <class From, class To, class Set>
Tween Tween::Value(From from, To to, float seconds, Set set) {
    if constexpr (std::is_invocable_v<From&>) {
        using T = StepType<Set, std::common_type_t<std::remove_cvref_t<std::invoke_result_t<From&>>, To>>;
        return Make(std::make_unique<ValueChange<T, From, Set>>(std::move(from), static_cast<T>(to), std::move(set)), seconds);
    } else {
        using T = std::common_type_t<From, To>;
        return Value([from] { return static_cast<T>(from); }, to, seconds, std::move(set));
    }
}
