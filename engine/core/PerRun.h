// State that belongs to one run of the engine, so that every test starts without any.
#pragma once

#include <utility>

// A static field that changes. It starts anew with each engine and ends with it, after all nodes:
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

// The storage behind it; nobody else needs it.
class RunStorage {
public:
    static void Own(void* object, void (*destroy)(void*));    // ends with the engine, the last one first

private:
    friend class Engine;
    static void Clear();
};

template <class T>
T& PerRun<T>::operator*() const {
    if (!value) {
        value = new T(make());
        // Forgotten before it is destroyed: who still asks at the very end gets a new one.
        RunStorage::Own(const_cast<PerRun*>(this), [](void* self) { delete std::exchange(static_cast<PerRun*>(self)->value, nullptr); });
    }
    return *value;
}

// A part of the engine of which there is one, made on first use: class Tweens : public Service<Tweens>.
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
