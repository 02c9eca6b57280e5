// Components give nodes their behaviour. They live on nodes, have hooks that the engine calls, and run routines:
//
//     class Lamp : public Component {                  // Lamp.h
//     public:
//         ColumnList Columns() const override;         // what templates can set: <Lamp seconds="2"/>
//
//     protected:
//         void OnEnabled() override { Run(Blink()); }
//
//     private:
//         Routine Blink();
//         float seconds = 1;
//     };
//
//     COMPONENT(Lamp)                                  // Lamp.cpp
//     COLUMNS(Lamp, seconds)
#pragma once

#include "engine/core/Columns.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/core/Signal.h"

#include <typeinfo>

class Node;

std::string ClassName(const std::type_info& type);   // for messages

class Component : public Object {
public:
    Component();
    ~Component() override;

    Node& Owner() const { return *node; }

    bool Enabled() const { return enabled; }
    void SetEnabled(bool value);
    // Enabled, on a node that is active with all its ancestors.
    bool Running() const;
    // Runs the disabled and destroyed hooks; from then on every Ref to this reads as null, and look-ups don't find it.
    void Destroy();

    // Starts a routine; it runs up to its first wait inside this call. It ends when this component is destroyed or the node deactivated,
    // but not when only the component is disabled. On an inactive node it doesn't start, which is logged.
    //     opening = Run(Open(door));   ...   Stop(opening);
    Ref<Task> Run(Routine routine);
    // The same for a lambda that is a routine. Pass it without calling it, so that its captures live as long as the routine.
    //     Run([this, text]() -> Routine { ... });
    template <class Lambda>
        requires std::is_invocable_r_v<Routine, Lambda&>
    Ref<Task> Run(Lambda lambda) {
        auto kept = std::make_shared<Lambda>(std::move(lambda));
        return Routines::Start(*this, (*kept)(), kept);
    }
    // Ends this routine; does nothing if it has ended already. A routine that stops itself runs on to its next wait.
    static void Stop(Ref<Task> task);
    void StopAll();

    // The registration ends when this component is destroyed.
    void Keep(Subscription subscription) { subscriptions.push_back(std::move(subscription)); }

    // The members that templates set and copies take over; see COLUMNS.
    virtual ColumnList Columns() const { return {}; }

protected:
    // Marks the classes that drawing and taps look for when they walk the tree; those classes set it.
    enum class Role : uint8_t { None, Graphic, Canvas, Group, Mask } role = Role::None;
    bool taps = false;               // a graphic or canvas that takes taps
    // The node was deactivated, not only this component, since OnEnabled last cleared this: animators then start again.
    bool nodeWasInactive = true;

    // The first seven are called in this order. In a template, Created comes after the whole tree has been built.
    virtual void Created() {}        // once, inside the call that made it, also on an inactive node
    virtual void OnEnabled() {}      // each time that Running becomes true
    virtual void Started() {}        // once, before its first step and before it is first drawn
    virtual void Step();             // each frame; free for components that don't override it
    virtual void LateStep();         // each frame, after everything has moved
    virtual void OnDisabled() {}     // each time that Running becomes false, also before Destroyed
    virtual void Destroyed() {}      // once; everything in the node can still be read

    virtual void ParentChanged() {}
    virtual void ChildrenChanged() {}
    virtual void Resized() {}
    virtual void ChildResized() {}   // a child was resized or (de)activated; only after WatchChildren
    virtual void Copied(const Component&) {}   // after Columns were copied from the source, before Created

    virtual void OnFocus(bool) {}    // these four are called only on active nodes
    virtual void OnPause(bool) {}
    virtual void OnQuit() {}
    virtual void OnLowMemory() {}

private:
    friend class Node;
    friend class Scene;
    friend class Routines;
    friend class Engine;
    friend class Screen;
    friend class Task;

    void Settle();                   // calls OnEnabled or OnDisabled until `reportedRunning` equals Running
    void CallHook(void (Component::*hook)());
    void RunDisabled();
    void RunDestroyed();

    // First what is read whenever the tree is walked, for the cache.
    bool enabled = true;
    bool created = false;
    bool reportedRunning = false;    // true after OnEnabled, false after OnDisabled
    bool settling = false;
    bool started = false;
    bool queued = false;             // waits for Started
    bool dying = false, destroyed = false;   // whether the last OnDisabled and Destroyed have run
    bool steps = true, lateSteps = true;
    bool inSteps = false, inLateSteps = false;
    Node* node = nullptr;
    Component* (*make)() = nullptr;  // makes another one of the same class, for copies
    uint64_t serial = 0;             // creation order
    Task* tasks = nullptr;
    std::vector<Subscription> subscriptions;
};

// Like Guarded in Signal.h; the log names the component's class.
template <class Action>
bool Guarded(const Component& component, const Action& action) {
    try {
        action();
        return true;
    } catch (...) {
        LogHandlerError(ClassName(typeid(component)).c_str());
        return false;
    }
}

// The classes that templates can name. Each has a line in its source file: COMPONENT(UISoundParm)
class ComponentRegistry {
public:
    using Make = Component* (*)();
    struct Entry {
        Entry(const char* name, Make make);
    };
    static Make Find(std::string_view name);   // null when there is none
};

#define COMPONENT(Class) \
    static const ComponentRegistry::Entry registered##Class(#Class, []() -> Component* { return new Class; });
