#include "engine/core/Scene.h"

#include "engine/core/Log.h"

Node& Scene::Make(std::string name, Node* parent) {
    Node& node = Node::MakeDetached(std::move(name));
    node.Link(parent);
    return node;
}

Node* Scene::Find(std::string_view name) const {
    for (Node* root : roots) {
        if (root->name == name) return root;
        if (Node* found = root->FindBelow(name)) return found;
    }
    return nullptr;
}

void Scene::Load(const std::string& name) {
    auto found = scenes.find(name);
    if (found == scenes.end()) return Log::Error("There is no scene \"{}\"", name);
    std::vector<Ref<Node>> leaving;
    for (Node* root : roots)
        if (!root->kept) leaving.emplace_back(root);
    for (const Ref<Node>& root : leaving)
        if (root) root->Destroy();
    auto make = found->second;
    make();
}

void Scene::Queue(Component& component) {
    if (!component.started) {
        if (!std::exchange(component.queued, true)) starting.push_back(&component);
        return;
    }
    if (component.steps && !std::exchange(component.inSteps, true)) joiningSteps.push_back(&component);
    if (component.lateSteps && !std::exchange(component.inLateSteps, true)) joiningLate.push_back(&component);
}

void Scene::RunStarts() {
    while (!starting.empty()) {
        std::vector<Component*> batch = std::exchange(starting, {});
        std::stable_sort(batch.begin(), batch.end(), [](auto* a, auto* b) { return a->serial < b->serial; });
        for (Component* component : batch) {
            component->queued = false;
            if (!component->Running()) continue;
            component->started = true;
            component->CallHook(&Component::Started);
            if (component->Running()) Queue(*component);
        }
    }
}

void Scene::Join(std::vector<Component*>& list, std::vector<Component*>& joining) {
    if (joining.empty()) return;
    auto earlier = [](auto* a, auto* b) { return a->serial < b->serial; };
    std::sort(joining.begin(), joining.end(), earlier);
    size_t middle = list.size();
    list.insert(list.end(), joining.begin(), joining.end());
    std::inplace_merge(list.begin(), list.begin() + middle, list.end(), earlier);
    joining.clear();
}

// Components that have stopped running, or don't override this step, are removed from the list on the way.
template <bool late>
void Scene::Walk(std::vector<Component*>& list) {
    size_t kept = 0, next = 0;
    auto keep = [&](Component* component) {
        bool stays = component->reportedRunning && (late ? component->lateSteps : component->steps);
        (late ? component->inLateSteps : component->inSteps) = stays;
        if (stays) list[kept++] = component;
    };
    while (next < list.size()) {
        // One try block for all; if one throws, the loop goes on with the next.
        try {
            while (next < list.size()) {
                Component* component = list[next++];
                if (component->reportedRunning) {
                    if constexpr (late) component->LateStep();
                    else component->Step();
                }
                keep(component);
            }
        } catch (...) {
            Component* failed = list[next - 1];
            LogHandlerError(ClassName(typeid(*failed)).c_str());
            keep(failed);
        }
    }
    list.resize(kept);
}

void Scene::RunSteps() {
    RunStarts();
    Join(steps, joiningSteps);
    Walk<false>(steps);
}

void Scene::RunLateSteps() {
    RunStarts();
    Join(lateSteps, joiningLate);
    Walk<true>(lateSteps);
}

void Scene::Clean() {
    RunStarts();
    Routines::Clean();   // first: destructors of what routines hold may still use the component
    if (doomed.empty() && doomedComponents.empty()) return;
    for (auto* list : {&starting, &steps, &lateSteps, &joiningSteps, &joiningLate})
        std::erase_if(*list, [](Component* component) { return !component->Alive(); });
    for (Component* component : std::exchange(doomedComponents, {})) delete component;
    for (Node* node : std::exchange(doomed, {})) delete node;
}

void Scene::TellAll(const std::function<void(Component&)>& hook) {
    std::vector<Ref<Component>> all;
    for (Node* root : roots)
        for (Component* component : root->GetAllBelow<Component>(false)) all.emplace_back(component);
    for (const Ref<Component>& component : all)
        if (component && component->Owner().ActiveInTree()) Guarded(*component, [&] { hook(*component); });
}

void Scene::DestroyAll() {
    // All hooks run while every manager still exists; only then is memory freed. Hooks may make new nodes, hence the loop.
    ending = true;
    while (!roots.empty()) {
        std::vector<Ref<Node>> all(roots.begin(), roots.end());
        std::stable_partition(all.begin(), all.end(), [](const Ref<Node>& node) { return !node->kept; });
        for (const Ref<Node>& node : all)
            if (node) node->Destroy();
    }
    starting.clear();
    Clean();
}
