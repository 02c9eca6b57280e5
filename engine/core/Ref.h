// Handles that know when their target has been destroyed.
#pragma once

#include <cstdint>
#include <stdexcept>

// Tells handles whether an object still exists. Slots are reused and never freed: a handle is valid while its generation
// matches. That grows by one when the object is destroyed, and again when its memory is freed.
struct RefSlot {
    uint32_t generation = 1;
    RefSlot* next = nullptr;
};

// Anything that a Ref can point to.
class Object {
public:
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    bool Alive() const { return alive; }

protected:
    // From now on every Ref to this object reads as null; its memory may be freed later.
    void InvalidateRefs();

private:
    template <class T>
    friend class Ref;
    template <class T>
    friend class Bound;
    RefSlot* refSlot;
    bool alive = true;
};

// Thrown when a Ref that reads as null is used; it ends the running handler, not the program.
struct Gone : std::logic_error {
    Gone() : std::logic_error("used an object that does not exist any more") {}
};

template <class T>
class Bound;

// A plain handle: no reference count, no destructor, reads as null once its target is destroyed. T may be an incomplete type.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) {
        if (!object || !object->Alive()) return;
        target = object;
        slot = static_cast<const Object*>(object)->refSlot;
        generation = slot->generation;
    }
    Ref(T& object) : Ref(&object) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Ref<U>& other) : Ref(other.Get()) {}
    template <class U>
        requires std::is_convertible_v<U*, T*>
    Ref(const Bound<U>& other) : Ref(other ? static_cast<T*>(other) : nullptr) {}

    T* Get() const { return slot && slot->generation == generation ? target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* object = Get();
        if (!object) throw Gone();
        return *object;
    }
    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

private:
    T* target = nullptr;
    const RefSlot* slot = nullptr;
    uint32_t generation = 0;
};

// For the members of views. It stays valid until its target's memory is freed, at the end of the frame that destroyed the target:
// a handler that has just closed its window may still read and write in it. Later use throws Gone.
template <class T>
class Bound {
public:
    Bound() = default;
    Bound(T* object) : target(object) {
        if (!object) return;
        slot = static_cast<const Object*>(object)->refSlot;
        generation = slot->generation - (object->Alive() ? 0 : 1);
    }

    explicit operator bool() const { return slot && slot->generation == generation; }   // false once the target is destroyed
    operator T*() const {
        if (slot && slot->generation - generation > 1) throw Gone();
        return target;
    }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* object = *this;
        if (!object) throw Gone();
        return *object;
    }

private:
    T* target = nullptr;
    const RefSlot* slot = nullptr;
    uint32_t generation = 0;
};
