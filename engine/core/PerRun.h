// Global state that lasts for one run of the engine, so that no test sees another's.
#pragma once

#include <utility>

// A static variable that can change. Each engine starts with a fresh value, and destroys it at its end, after all nodes:
//     static PerRun<int> opened;
//     static PerRun<int> page{[] { return 1; }};
template <class T>
class PerRun {
public:
    using Make = T (*)();
    constexpr explicit PerRun(Make make = [] { return T(); }) : make(make) {}
    PerRun(const PerRun&) = delete;

    T& operator*() const;
    T* operator->() const { return &**this; }

private:
    Make make;
    mutable T* value = nullptr;   // null again when the run has ended
};

// Destroys the values of all PerRuns; only they and Engine use it.
class RunStorage {
public:
    static void Own(void* object, void (*destroy)(void*));    // destroyed with the engine, newest first

private:
    friend class Engine;
    static void Clear();
};

template <class T>
T& PerRun<T>::operator*() const {
    if (!value) {
        value = new T(make());
        // `value` is null before its destructor runs, so code that still asks for it then gets a new one.
        RunStorage::Own(const_cast<PerRun*>(this), [](void* self) { delete std::exchange(static_cast<PerRun*>(self)->value, nullptr); });
    }
    return *value;
}

// The base of the engine's singletons, each made on first use: class Tweens : public Service<Tweens>.
// The game's own singletons are Managers (Manager.h), which live in the scene.
template <class T>
class Service {
public:
    static T& Instance() {
        static PerRun<Holder> holder;
        return holder->object;
    }

private:
    struct Holder {
        T object;
    };
};
