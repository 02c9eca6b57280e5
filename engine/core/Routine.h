// Work that takes several frames, written as one function:
//
//     Routine Door::Open() {
//         co_await Seconds(0.5f);
//         SetOpen(true);
//     }
//     Run(Open());
//
// Texts, lists and records are taken by value, since a reference to them dangles after the first wait; the compiler checks that.
// Nodes and components may be passed by reference; take a Ref if one can be destroyed before the routine ends.
// Pass a lambda to Run without calling it, and name its captures: Run([this, text]() -> Routine { ... });
// Beware of a compiler bug: a lambda or braced object that holds texts, lists or functions must not be made inside a
// co_await expression. Name it on the line before.
#pragma once

#include "engine/core/Ref.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <utility>

class Component;
class Task;

// The promise of a lambda gets that as its first parameter. The type is incomplete here, but its name says "lambda".
template <class T>
consteval bool IsLambda() {
    return std::string_view(__PRETTY_FUNCTION__).find("lambda") != std::string_view::npos;
}

class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
    Routine& operator=(Routine&&) = delete;
    ~Routine() {
        if (handle) handle.destroy();
    }

    // co_await another routine: it runs as a part of this one.
    bool await_ready() const { return !handle; }
    void await_suspend(Handle caller);
    void await_resume();

private:
    friend class Routines;
    explicit Routine(Handle handle) : handle(handle) {}
    Handle handle;
};

struct Routine::promise_type {
    promise_type() = default;
    template <class First, class... Rest>
    explicit promise_type(First&, Rest&...) : fromLambda(IsLambda<First>()) {}

    Task* task = nullptr;
    Handle caller;
    std::exception_ptr error;
    bool fromLambda = false;

    struct FinalAwaiter {
        bool await_ready() noexcept { return false; }
        void await_suspend(Handle ended) noexcept;
        void await_resume() noexcept {}
    };

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() { return {}; }
    FinalAwaiter final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
};

template <class Parameter, bool first = false>
consteval bool OutlivesWaits() {
    using T = std::remove_reference_t<Parameter>;
    if constexpr (first && IsLambda<T>()) return true;   // Run keeps the lambda
    else if constexpr (std::is_rvalue_reference_v<Parameter>) return false;
    else if constexpr (std::is_lvalue_reference_v<Parameter> && std::is_const_v<T>) return std::is_base_of_v<Object, T>;
    else return true;
}

// The compiler instantiates this for every routine, with the types of its object and parameters.
template <class First, class... Rest>
struct std::coroutine_traits<Routine, First, Rest...> {
    static_assert(OutlivesWaits<First, true>() && (OutlivesWaits<Rest>() && ...),
                  "a routine takes texts, lists and records by value: a reference to them dangles after the first wait");
    using promise_type = Routine::promise_type;
};

// One started routine, with the routines that it awaits. Component::Stop ends it.
class Task : public Object {
    friend class Routines;
    friend class Routine;
    friend struct Routine::promise_type;
    friend struct Wait;
    friend class Component;

    void Resume();
    void Stop();

    Component* host = nullptr;
    Task* next = nullptr;                  // of the same host
    Routine::Handle outer, innermost;
    std::shared_ptr<void> kept;            // the captures of the lambda that made the routine
    bool waiting = false, stopped = false;
};

struct Wait {
    enum Kind { Frames, Scaled, Real, FrameEnd, Condition } kind;
    double amount = 0;
    std::function<bool()> test;

    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle waits);
    void await_resume() const {}
};

inline Wait NextFrame() { return {Wait::Frames, 1}; }
inline Wait Frames(int count) { return {Wait::Frames, static_cast<double>(count)}; }
inline Wait Seconds(float seconds) { return {Wait::Scaled, seconds}; }          // 0 is the next frame
inline Wait RealSeconds(float seconds) { return {Wait::Real, seconds}; }
inline Wait EndOfFrame() { return {Wait::FrameEnd}; }                             // after drawing

// Waits until `test` returns true. It is called once a frame, from the next frame on.
template <class Test>
Wait Until(Test&& test) {
    static_assert(std::is_lvalue_reference_v<Test> || std::is_trivially_copyable_v<std::remove_cvref_t<Test>>,
                  "name this lambda on the line before: g++ copies it wrongly inside co_await");
    return {Wait::Condition, 0, std::forward<Test>(test)};
}

inline Wait Ended(Ref<Task> task) {
    return Until([task] { return !task; });
}

// All waits of the engine. Only the engine itself uses this.
class Routines {
public:
    static Ref<Task> Start(Component& host, Routine routine, std::shared_ptr<void> kept);
    static void StopAll(Component& host);
    static void Step();          // resumes what has waited for a frame, a time or a condition
    static void EndFrame();
    static void Clean();         // frees the memory of ended routines
    static int Count();
};
