// What a node can do. Components live on nodes, get their hooks from the frame, and host routines:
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

#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/core/Signal.h"
#include "engine/data/Columns.h"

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
    // Runs the disabled and destroyed hooks; from then on this is gone for every Ref and look-up.
    void Destroy();

    // Starts a routine; its first part runs inside this call. It ends when the node is destroyed or not active any more;
    // switching only the component off keeps it.
    //     opening = Run(Open(door));   ...   Stop(opening);
    Ref<Task> Run(Routine routine);
    // The same for a lambda that makes the routine. Hand it over, don't call it: so its captures live as long as the routine.
    //     Run([this, text]() -> Routine { ... });
    template <class Lambda>
        requires std::is_invocable_r_v<Routine, Lambda&>
    Ref<Task> Run(Lambda makes) {
        auto kept = std::make_shared<Lambda>(std::move(makes));
        return Routines::Start(*this, (*kept)(), kept);
    }
    // Ends this routine; nothing happens when it has ended already. One that is running goes on to its next wait.
    static void Stop(Ref<Task> task);
    void StopAll();                  // all routines of this component

    // Lets a registration end when this component is destroyed.
    void Keep(Subscription subscription) { subscriptions.push_back(std::move(subscription)); }

    // The members that templates set and copies take over; see COLUMNS.
    virtual ColumnList Columns() const { return {}; }

protected:
    // What drawing and ray casts look for when they walk the tree; their classes set it.
    enum class Role : uint8_t { None, Graphic, Canvas, Group, Mask } role = Role::None;
    bool taps = false;               // a graphic or canvas that takes taps
    // Its node was switched off, not only this component, since OnEnabled last cleared this: for what then begins anew.
    bool rested = true;

    // In this order. A component of a template is created after its whole tree stands.
    virtual void Created() {}        // once, inside the call that made it, also on an inactive node
    virtual void OnEnabled() {}      // each time that it begins to run
    virtual void Started() {}        // once, before its first step and before it is first drawn
    virtual void Step();             // each frame; a component that has none is not visited
    virtual void LateStep();         // each frame after all movement
    virtual void OnDisabled() {}     // each time that it ceases to run, also before the end
    virtual void Destroyed() {}      // once; everything in the node can still be read

    virtual void ParentChanged() {}
    virtual void ChildrenChanged() {}
    virtual void Resized() {}
    virtual void ChildResized() {}   // or switched on or off; only nodes that call WatchChildren are told
    virtual void Copied(const Component&) {}   // after Columns were taken over from the source, before Created

    virtual void OnFocus(bool) {}    // these reach active nodes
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

    void Settle();                   // calls enabled or disabled until flag and state agree
    void Guard(void (Component::*hook)());
    void RunDisabled();
    void RunDestroyed();

    // First what is read of every component whenever the tree is walked.
    bool enabled = true;
    bool created = false;
    bool told = false;               // whether OnEnabled was the last of the two that ran
    bool settling = false;
    bool started = false;
    bool queued = false;             // waits for Started
    bool dying = false, destroyed = false;   // whether the disabled and destroyed hooks of the end have run
    bool steps = true, lateSteps = true;
    bool inSteps = false, inLateSteps = false;
    Node* node = nullptr;
    Component* (*make)() = nullptr;  // a fresh one of the same class, for copies
    uint64_t serial = 0;             // creation order
    Task* tasks = nullptr;
    std::vector<Subscription> subscriptions;
};

// As Guarded of Signal.h; the log names the component's class.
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

// The classes that templates can name. One line in the source file of each: COMPONENT(UISoundParm)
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
