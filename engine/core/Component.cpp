/*
 * Tells a component through its hooks when it starts and stops running, and ends its life in a
 * fixed order: disabled, destroyed, then detached from its node and handed to the scene. Flags set
 * before each hook keep calls from inside it from repeating a step. The registry at the end finds
 * a Make by name.
 */
#include "engine/core/Component.h"

#include "engine/core/Scene.h"

#include <cxxabi.h>

std::string ClassName(const std::type_info& type) {
    int status = 0;
    // Null if the name can't be demangled; otherwise malloc'ed, hence the free.
    char* text = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string name = text ? text : type.name();
    std::free(text);
    return name;
}

Component::Component() = default;
Component::~Component() = default;

void Component::Step() { steps = false; }
void Component::LateStep() { lateSteps = false; }

bool Component::Running() const { return enabled && created && !dying && node->activeInTree; }

void Component::SetEnabled(bool value) {
    if (enabled == value) return;
    enabled = value;
    Scene::Instance().StructureChanged();
    Settle();
}

Ref<Task> Component::Run(Routine routine) { return Routines::Start(*this, std::move(routine), nullptr); }
void Component::Stop(Ref<Task> task) {
    if (task) task->Stop();
}
void Component::StopAll() { Routines::StopAll(*this); }

void Component::CallHook(void (Component::*hook)()) {
    Guarded(*this, [this, hook] { (this->*hook)(); });
}

void Component::Settle() {
    // A hook may switch this component or its node again: the outer call sees that and calls the next hook.
    if (settling || !created) return;
    settling = true;
    // If OnEnabled disables the component, the nested Settle returns at once and this loop then
    // calls OnDisabled, so the two hooks take turns.
    while (!dying && Running() != reportedRunning) {
        reportedRunning = !reportedRunning;
        if (reportedRunning) Scene::Instance().Queue(*this);
        CallHook(reportedRunning ? &Component::OnEnabled : &Component::OnDisabled);
    }
    settling = false;
}

void Component::RunDisabled() {
    // With `dying` set first, Running is false during the hook and Settle calls no more hooks.
    if (std::exchange(dying, true)) return;
    if (std::exchange(reportedRunning, false)) CallHook(&Component::OnDisabled);
}

void Component::RunDestroyed() {
    if (std::exchange(destroyed, true)) return;
    if (created) CallHook(&Component::Destroyed);
}

void Component::Destroy() {
    if (dying) return;
    RunDisabled();
    RunDestroyed();
    if (!Alive()) return;   // a hook has destroyed the whole node
    StopAll();
    subscriptions.clear();
    InvalidateRefs();
    std::erase(node->components, this);
    // Not deleted here, as one of its own methods may still be running.
    Scene::Instance().doomedComponents.push_back(this);
    Scene::Instance().StructureChanged();
}

namespace {
std::vector<std::pair<std::string_view, ComponentRegistry::Make>>& Registered() {
    // Made on first use, so entries can register during static initialisation in whatever order
    // their files come.
    static auto* all = new std::vector<std::pair<std::string_view, ComponentRegistry::Make>>;
    return *all;
}
}  // namespace

ComponentRegistry::Entry::Entry(const char* name, Make make) { Registered().emplace_back(name, make); }

ComponentRegistry::Make ComponentRegistry::Find(std::string_view name) {
    // Filled by the first call, so an Entry made after that isn't found.
    static const std::unordered_map<std::string_view, Make> byName(Registered().begin(), Registered().end());
    auto found = byName.find(name);
    return found == byName.end() ? nullptr : found->second;
}
